export { NotificationConfigBox } from "./NotificationConfigBox"
