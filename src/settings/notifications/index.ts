export { openNotificationChannelSettings } from "./channelSettings"
export { NOTIFICATION_LEVELS } from "./levels"
export { NotificationsSection } from "./NotificationsSection"
