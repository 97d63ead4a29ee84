import { logger } from "@/core/log"
import { fetchNotifications } from "@/core/notifications"
import { getPlatformKind } from "@/core/platform"
import { i18n } from "@/i18n"
import { PUSH_CHANNELS, pushChannelIdFor, pushNotificationId } from "./model/pushChannels"
import { subscribeToken } from "./pushSubscription"

export async function initPush(navigate: (path: string) => void): Promise<void> {
  if (getPlatformKind() !== "native") return
  const [{ LocalNotifications }, { FirebaseMessaging }] = await Promise.all([
    import("@capacitor/local-notifications"),
    import("@capacitor-firebase/messaging"),
  ])
  // Whoever is signed in reads English until the preferences are there.
  i18n.on("languageChanged", () => void createChannels())
  await createChannels()
  await FirebaseMessaging.addListener("tokenReceived", ({ token }) => {
    subscribeToken(token).catch(() => undefined)
  })
  await FirebaseMessaging.addListener("notificationReceived", ({ notification }) => {
    const { level } = (notification.data ?? {}) as { level?: unknown }
    showPushAsLocalNotification(level).catch((error) =>
      logger.warn("[push] no se pudo mostrar el aviso", error),
    )
  })
  await LocalNotifications.addListener("localNotificationActionPerformed", () => {
    navigate("/notifications")
  })
}

/** For a channel that exists, this only changes its name. */
async function createChannels(): Promise<void> {
  const { LocalNotifications } = await import("@capacitor/local-notifications")
  for (const { id, nameKey, importance, vibration, visibility } of PUSH_CHANNELS) {
    await LocalNotifications.createChannel({
      id,
      name: i18n.t(nameKey),
      importance,
      vibration,
      visibility,
    }).catch((error) => logger.warn("[push] no se pudo crear el canal", id, error))
  }
}

/** An alarm that says less is better than one that comes a minute later. */
const TEXT_TIMEOUT_MS = 8000

async function showPushAsLocalNotification(level: unknown): Promise<void> {
  const { LocalNotifications } = await import("@capacitor/local-notifications")
  const inbox = await fetchNotifications(TEXT_TIMEOUT_MS).catch(() => [])
  const newest = inbox.find((notification) => !notification.read_at) ?? inbox[0]
  await LocalNotifications.schedule({
    notifications: [
      {
        id: pushNotificationId(Date.now()),
        title: newest?.title || "Caldrimo",
        body: newest?.body || i18n.t("push.fallback_body"),
        channelId: pushChannelIdFor(level),
        // Or Android covers the app with its settings before it shows the alarm.
        isExactNotification: false,
      },
    ],
  })
}
