export type { InboxNotification } from "./model/inbox"
export { NotificationBell } from "./NotificationBell"
export { fetchNotifications } from "./notificationApi"
