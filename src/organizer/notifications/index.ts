export { organizerNotificationId } from "./model/notificationIds"
export {
  cancelAllOrganizerNotifications,
  cancelReminderNotifications,
  createRemindersChannel,
  dropReminderNotifications,
  ORGANIZER_REMINDERS_CHANNEL,
  organizerNotificationsPort,
  pendingOrganizerNotificationIds,
  type ReminderNotificationsPort,
  type ScheduledNotification,
} from "./port"
