export { organizerNotificationId } from "./model/notificationIds"
export {
  cancelAllOrganizerNotifications,
  cancelReminderNotifications,
  createRemindersChannel,
  ORGANIZER_REMINDERS_CHANNEL,
  organizerNotificationsPort,
  pendingOrganizerNotificationIds,
  type ReminderNotificationsPort,
  type ScheduledNotification,
} from "./port"
