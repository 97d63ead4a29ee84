export {
  checkMobileUpdate,
  downloadAndApplyMobileUpdate,
  getEffectiveVersion,
  maybeAutoSync,
  type UpdateCheck,
} from "./mobileUpdater"
export { updateCheckMessageKey } from "./model/updateMessage"
export { UpdateProgressToast } from "./UpdateProgressToast"
