export { CROP_MODULE, mountModule } from "./mountModule"
export { forgetModule } from "./scriptLoader"
