import { useEffect } from "react"
import { serviceNow } from "@/core/clock"
import { client, pathSegment } from "@/core/http"
import {
  type TelemetryMap,
  useDashboardTelemetryStore,
  useDeviceReportsStore,
} from "@/live/telemetry"
import { asFields, type PollAnswers, pollReportTime, readPollAnswers } from "./model/poll"

const POLL_MS = 5000
const LONGEST_WAIT_MS = 30_000
/** A device that has said nothing for this long isn't there. */
const SILENT_MS = 20_000

async function readBody(path: string): Promise<unknown> {
  try {
    return (await client.get<unknown>(path, { timeout: LONGEST_WAIT_MS })).data
  } catch {
    return undefined
  }
}

/** The connection may have brought newer values while a slow answer was on its way. */
function withoutOvertaken({ latest, output }: PollAnswers): PollAnswers {
  const { accepts } = useDeviceReportsStore.getState()
  const now = serviceNow()
  return {
    latest: accepts("telemetry", asFields(latest)?.timestamp, now) ? latest : undefined,
    output: accepts("output", asFields(output)?.reported_at, now) ? output : undefined,
  }
}

/** Tells whether an answer shows that the device is there, or only repeats a stored report. */
function createReportWatch() {
  let newest: number | null = null
  return (reportAt: number | null): boolean => {
    if (reportAt === null || (newest !== null && reportAt <= newest)) return false
    // The first answer may be hours old; from then on, a new report has only just arrived.
    const now = serviceNow()
    const heardAt = newest === null ? Math.min(reportAt, now) : now
    newest = reportAt
    const { lastReportAt } = useDeviceReportsStore.getState()
    // A time in the future comes from before this device's clock was set back.
    const isLater = heardAt > lastReportAt || lastReportAt > now
    if (isLater) useDeviceReportsStore.setState({ lastReportAt: heardAt })
    return now - heardAt <= SILENT_MS
  }
}

export function useDashboardPolling(deviceId: string): void {
  useEffect(() => {
    if (!deviceId) return
    let left = false
    let isAsking = false
    const showsPresence = createReportWatch()
    // By which this device's clock differs from that of the reports.
    let aheadMs = 0
    const base = `/devices/${pathSegment(deviceId)}`

    async function poll(): Promise<void> {
      // Over a slow connection, ever more questions would hold back those of the settings.
      if (isAsking) return
      isAsking = true
      const [latest, output, setpoint] = await Promise.all([
        readBody(`${base}/telemetry/latest`),
        readBody(`${base}/output`),
        readBody(`${base}/setpoint`),
      ])
      isAsking = false
      // The store serves one device at a time: a late answer would show this one's relays there.
      if (left) return
      const answers = { ...withoutOvertaken({ latest, output }), setpoint }
      const values: TelemetryMap = readPollAnswers(answers)
      const reportAt = pollReportTime(answers)
      if (!showsPresence(reportAt)) delete values.wifi_rssi
      else if (reportAt !== null) aheadMs = serviceNow() - reportAt
      if (values.sensors_reported_at) values.sensors_reported_at += aheadMs
      if (Object.keys(values).length > 0) useDashboardTelemetryStore.getState().setTelemetry(values)
    }

    poll()
    const timer = setInterval(poll, POLL_MS)
    return () => {
      left = true
      clearInterval(timer)
    }
  }, [deviceId])
}
