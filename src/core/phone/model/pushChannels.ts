interface PushChannel {
  level: "info" | "warning" | "critical"
  id: string
  nameKey: "push.channel_default_name" | "push.channel_alerts_name" | "push.channel_critical_name"
  importance: 3 | 5
  vibration: boolean
  visibility: 1
}

export const PUSH_CHANNELS: readonly PushChannel[] = [
  {
    level: "info",
    id: "caldrimo_info",
    nameKey: "push.channel_default_name",
    importance: 3,
    vibration: false,
    visibility: 1,
  },
  {
    level: "warning",
    id: "caldrimo_warning",
    nameKey: "push.channel_alerts_name",
    importance: 3,
    vibration: false,
    visibility: 1,
  },
  {
    level: "critical",
    id: "caldrimo_critical",
    nameKey: "push.channel_critical_name",
    importance: 5,
    vibration: true,
    visibility: 1,
  },
]

export function pushChannelIdFor(level: unknown): string {
  return PUSH_CHANNELS.find((channel) => channel.level === level)?.id ?? "caldrimo_info"
}

/** Reminders own the ids above and cancel what they don't know there. */
export const pushNotificationId = (nowMs: number) => Math.trunc(nowMs) % 1_000_000_000
