export { CROP_MODULE, type MountedModule, mountModule } from "./mountModule"
export { forgetModule } from "./scriptLoader"
