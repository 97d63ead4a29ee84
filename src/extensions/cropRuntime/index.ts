export { useCropRuntime } from "./useCropRuntime"
