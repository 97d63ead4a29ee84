export { organizerNotificationId } from "./model/notificationIds"
export {
  cancelAllOrganizerNotifications,
  createRemindersChannel,
  dropReminderNotifications,
  organizerNotificationsPort,
  pendingOrganizerNotificationIds,
  type ReminderNotificationsPort,
  type ScheduledNotification,
} from "./port"
