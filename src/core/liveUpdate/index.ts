export {
  checkMobileUpdate,
  downloadAndApplyMobileUpdate,
  getEffectiveVersion,
  maybeAutoSync,
  syncMobileUpdate,
  type UpdateCheck,
} from "./mobileUpdater"
export { updateCheckMessageKey } from "./model/updateMessage"
export { compareVersions } from "./model/versions"
export { UpdateProgressToast } from "./UpdateProgressToast"
