import { readTimestamp } from "@/live/stats"

export interface DeviceAlarm {
  id: string
  type?: string | null
  severity?: string | null
  message?: string | null
  triggered_at?: string | null
  resolved_at?: string | null
  active: boolean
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
