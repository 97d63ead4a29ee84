import type { DeviceRecord } from "@/core/deviceApi"
import { normalizeIsoTimestamp } from "@/live/stats"

export interface BoardAlarm {
  id: string
  /** The device's backend id. */
  deviceId: string
  deviceName: string
  severity: string | null
  message: string | null
  triggeredAt: string | null
}

export type BoardStatus = "idle" | "offline" | "loading" | "partial" | "ready"

interface AlarmItem {
  id: string
  severity?: string | null
  message?: string | null
  triggered_at?: string | null
  resolved_at?: string | null
  active?: boolean | null
}

/** What is known of one device's active alarms. */
export interface DeviceAlarmsAnswer {
  device: Pick<DeviceRecord, "name"> & { id: string }
  items: readonly AlarmItem[]
  total: number
  isUnreachable: boolean
  isPending: boolean
}

export interface BoardAlarms {
  alarms: BoardAlarm[]
  status: BoardStatus
  /** Active alarms beyond the ones a device's answer has room for. */
  hiddenCount: number
}

export function collectBoardAlarms(
  viewCount: number,
  answers: readonly DeviceAlarmsAnswer[],
): BoardAlarms {
  if (viewCount === 0) return { alarms: [], status: "idle", hiddenCount: 0 }
  const isOffline = answers.length > 0 && answers.every((answer) => answer.isUnreachable)
  return {
    // A failed read doesn't end an alarm: a device's last known ones stay.
    alarms: answers.flatMap(activeAlarms).sort(newestFirst),
    status: isOffline ? "offline" : statusOf(viewCount, answers),
    hiddenCount: answers.reduce(
      (sum, { total, items }) => sum + Math.max(0, total - items.length),
      0,
    ),
  }
}

function activeAlarms({ device, items }: DeviceAlarmsAnswer): BoardAlarm[] {
  return items
    .filter((item) => item.active !== false && !item.resolved_at)
    .map((item) => ({
      id: item.id,
      deviceId: device.id,
      deviceName: device.name,
      severity: item.severity ?? null,
      message: item.message ?? null,
      triggeredAt: item.triggered_at ? normalizeIsoTimestamp(item.triggered_at) : null,
    }))
}

function statusOf(viewCount: number, answers: readonly DeviceAlarmsAnswer[]): BoardStatus {
  const isPending = answers.some((answer) => answer.isPending)
  if (isPending && answers.every((answer) => answer.isPending || answer.isUnreachable)) {
    return "loading"
  }
  const isComplete = !isPending && !answers.some((answer) => answer.isUnreachable)
  return isComplete && answers.length === viewCount ? "ready" : "partial"
}

const timeOf = ({ triggeredAt }: BoardAlarm) => Date.parse(triggeredAt ?? "") || 0
const newestFirst = (a: BoardAlarm, b: BoardAlarm) => timeOf(b) - timeOf(a)

export const alarmKey = ({ deviceId, id }: BoardAlarm) => `${deviceId}:${id}`

/** The device's own sheet lists only so many, from the newest: older ones can't be opened there. */
export function newestAlarmKeys(alarms: readonly BoardAlarm[], limit = 20): Set<string> {
  const keys = new Set<string>()
  const counts = new Map<string, number>()
  for (const alarm of [...alarms].sort(newestFirst)) {
    const count = counts.get(alarm.deviceId) ?? 0
    counts.set(alarm.deviceId, count + 1)
    if (count < limit) keys.add(alarmKey(alarm))
  }
  return keys
}

interface BoardStatusInput {
  /** Null while nobody knows the devices of the area. */
  cardCount: number | null
  viewCount: number
  alarmsStatus: BoardStatus
  devicesLoading: boolean
  devicesError: boolean
}

/** The live views may not know every linked device. */
export function boardStatus(input: BoardStatusInput): BoardStatus {
  const { cardCount, viewCount, alarmsStatus } = input
  if (cardCount === 0) return "idle"
  if (viewCount === 0) {
    if (input.devicesError) return "offline"
    return input.devicesLoading ? "loading" : "partial"
  }
  return viewCount < (cardCount ?? 0) && alarmsStatus === "ready" ? "partial" : alarmsStatus
}
