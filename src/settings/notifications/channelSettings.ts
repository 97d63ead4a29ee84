import { registerPlugin } from "@capacitor/core"
import { isNativeRuntime } from "@/core/platform"

const NotificationChannelSettings = registerPlugin<{
  openChannelSettings(options: { channelId: string }): Promise<void>
}>("NotificationChannelSettings")

/** Opens the phone's own settings of a level's channel, where its sound is chosen; false elsewhere. */
export async function openNotificationChannelSettings(level: string): Promise<boolean> {
  if (!isNativeRuntime()) return false
  const { pushChannelIdFor } = await import("@/core/phone")
  await NotificationChannelSettings.openChannelSettings({ channelId: pushChannelIdFor(level) })
  return true
}
