export { ENTRY_IMAGE_URL } from "./art"
export {
  CONFIRMATIONS,
  type ConfirmedFlags,
  type SceneFormError,
  type SceneInterruption,
  type SceneOption,
  type TargetLinkIntent,
  type TargetLinkSnapshot,
} from "./model/snapshot"
export { TargetLinkHost } from "./TargetLinkHost"
