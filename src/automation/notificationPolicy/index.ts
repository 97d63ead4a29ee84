export { shownLevel } from "./model/policy"
export { NotificationConfigBox } from "./NotificationConfigBox"
