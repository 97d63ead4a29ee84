export type { InboxNotification } from "./model/inbox"
export { NotificationBell } from "./NotificationBell"
export { NotificationList } from "./NotificationList"
export { useNotifications } from "./useNotifications"
