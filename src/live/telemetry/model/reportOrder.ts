import { ageOf } from "@/core/clock"
import { readTimestamp } from "@/live/stats"

const PATIENCE_MS = 30_000

/**
 * Tells which reports may be shown: one that was overtaken on its way would replace newer values.
 * After a while without any other, an older time means that the device's clock was set back.
 */
export function createReportOrder() {
  const shown = new Map<string, { time: number; since: number }>()
  return function accepts(source: string, reportedAt: unknown, now: number): boolean {
    const time = readTimestamp(reportedAt)
    if (time === null) return true
    const last = shown.get(source)
    const isRecent = last && ageOf(last.since, now) < PATIENCE_MS
    if (isRecent && time < last.time) return false
    // Polls repeat the last report for as long as the device is silent: that isn't another one.
    if (time !== last?.time) shown.set(source, { time, since: now })
    return true
  }
}
