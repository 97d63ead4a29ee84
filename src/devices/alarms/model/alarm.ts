import { type DeviceRecord, dashboardIdOf } from "@/core/deviceApi"
import { readTimestamp } from "@/live/stats"

export interface DeviceAlarm {
  id: string
  type?: string | null
  severity?: string | null
  message?: string | null
  triggered_at?: string | null
  resolved_at?: string | null
  acknowledged_at?: string | null
  active: boolean
}

export interface DeviceAlarmPage {
  items: DeviceAlarm[]
  total: number
}

const textOrNull = (value: unknown) => (typeof value === "string" ? value : null)

function toAlarm(value: unknown): DeviceAlarm[] {
  if (typeof value !== "object" || value === null) return []
  const record = value as Record<string, unknown>
  if (typeof record.id !== "string" && typeof record.id !== "number") return []
  return [
    {
      id: String(record.id),
      type: textOrNull(record.type),
      severity: textOrNull(record.severity),
      message: textOrNull(record.message),
      triggered_at: textOrNull(record.triggered_at),
      resolved_at: textOrNull(record.resolved_at),
      acknowledged_at: textOrNull(record.acknowledged_at),
      active: record.active !== false,
    },
  ]
}

/** Fails for an answer that says nothing: it must not look like a device without alarms. */
export function toAlarmPage(answer: unknown): DeviceAlarmPage {
  const page = answer as { items?: unknown; total?: unknown } | null
  if (!Array.isArray(page?.items)) throw new Error("Invalid alarms response")
  const items = page.items.flatMap(toAlarm)
  if (items.length === 0 && page.items.length > 0) throw new Error("Invalid alarms response")
  return { items, total: typeof page.total === "number" ? page.total : page.items.length }
}

export interface AlarmDay {
  key: string
  date: Date | null
  alarms: DeviceAlarm[]
}

export function readDate(text: string | null | undefined): Date | null {
  const time = readTimestamp(text)
  return time === null ? null : new Date(time)
}

/** By local calendar day; days and their alarms keep the order in which the service lists them. */
export function groupAlarmsByDay(alarms: readonly DeviceAlarm[]): AlarmDay[] {
  const days = new Map<string, AlarmDay>()
  for (const alarm of alarms) {
    const date = readDate(alarm.triggered_at)
    const key = date ? date.toDateString() : ""
    const day = days.get(key) ?? { key, date, alarms: [] }
    day.alarms.push(alarm)
    days.set(key, day)
  }
  return [...days.values()]
}

/** Only these models have limits of their own to set. */
export function hasAlarmConfig(device: DeviceRecord | null | undefined): boolean {
  return /^(velkor|tavrin)_/.test((device && dashboardIdOf(device)) ?? "")
}
