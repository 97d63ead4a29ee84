import { logger } from "@/core/log"
import { type NotificationPermission, notificationPermissionState } from "@/core/phone"
import { isNativeRuntime } from "@/core/platform"
import { i18n } from "@/i18n"
import { isOrganizerNotificationId, organizerNotificationId } from "./model/notificationIds"

const ORGANIZER_REMINDERS_CHANNEL = "organizer-reminders"

const IMPORTANCE_HIGH = 4
/** The lock screen tells that there is a notification, but not what it says. */
const VISIBILITY_PRIVATE = 0

export interface ScheduledNotification {
  id: number
  title: string
  body: string
  at: Date
}

/** The phone's own notifications, as far as reminders need them. */
export interface ReminderNotificationsPort {
  permission(): Promise<NotificationPermission>
  requestPermission(): Promise<NotificationPermission>
  schedule(items: readonly ScheduledNotification[]): Promise<void>
  cancel(ids: readonly number[]): Promise<void>
  pendingIds(): Promise<number[]>
}

const plugin = () => import("@capacitor/local-notifications")

function createNotificationsPort(channelId: string): ReminderNotificationsPort {
  return {
    async permission() {
      const { LocalNotifications } = await plugin()
      return notificationPermissionState((await LocalNotifications.checkPermissions()).display)
    },
    async requestPermission() {
      const { LocalNotifications } = await plugin()
      return notificationPermissionState((await LocalNotifications.requestPermissions()).display)
    },
    async schedule(items) {
      const { LocalNotifications } = await plugin()
      await LocalNotifications.schedule({
        notifications: items.map(({ at, ...shown }) => ({
          ...shown,
          channelId,
          schedule: { at, allowWhileIdle: true },
          // For an exact moment, Android leaves the app each time to ask in its settings.
          isExactNotification: false,
        })),
      })
    },
    async cancel(ids) {
      if (ids.length === 0) return
      const { LocalNotifications } = await plugin()
      await LocalNotifications.cancel({ notifications: ids.map((id) => ({ id })) })
    },
    async pendingIds() {
      const { LocalNotifications } = await plugin()
      return (await LocalNotifications.getPending()).notifications.map(({ id }) => id)
    },
  }
}

const phonePort = createNotificationsPort(ORGANIZER_REMINDERS_CHANNEL)

/** None outside the phone's app. */
export const organizerNotificationsPort = (): ReminderNotificationsPort | null =>
  isNativeRuntime() ? phonePort : null

export async function createRemindersChannel(): Promise<void> {
  const { LocalNotifications } = await plugin()
  await LocalNotifications.createChannel({
    id: ORGANIZER_REMINDERS_CHANNEL,
    name: i18n.t("organizer.local.reminders_channel"),
    importance: IMPORTANCE_HIGH,
    visibility: VISIBILITY_PRIVATE,
  })
}

async function cancelReminderNotifications(
  port: Pick<ReminderNotificationsPort, "cancel">,
  nativeIds: readonly number[],
): Promise<void> {
  if (nativeIds.length > 0) await port.cancel(nativeIds.map(organizerNotificationId))
}

export async function pendingOrganizerNotificationIds(
  port: Pick<ReminderNotificationsPort, "pendingIds">,
): Promise<number[]> {
  return (await port.pendingIds()).filter(isOrganizerNotificationId)
}

export async function cancelAllOrganizerNotifications(
  port: Pick<ReminderNotificationsPort, "cancel" | "pendingIds">,
): Promise<void> {
  await port.cancel(await pendingOrganizerNotificationIds(port))
}

/** For reminders that are deleted already: a notification left over must not look as if they weren't. */
export async function dropReminderNotifications(nativeIds: readonly number[]): Promise<void> {
  const port = organizerNotificationsPort()
  if (!port) return
  await cancelReminderNotifications(port, nativeIds).catch((error) => {
    logger.warn("[organizer] no se pudieron cancelar los avisos", error)
  })
}
