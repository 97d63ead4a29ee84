export { type CropRuntimeState, useCropRuntime } from "./useCropRuntime"
