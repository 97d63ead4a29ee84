import type { ExpertReport } from "@/history/reports"
import { HISTORY_RANGES } from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { useLocalDevices } from "@/live/records"

/** Which devices a report is about, and how long a period. */
export function useReportSubject() {
  const { t } = useTranslation()
  const { devices, read } = useLocalDevices()
  const deviceName = (id: string) =>
    devices.find((device) => device.id === id)?.name ?? (read.kind === "unknown" ? "…" : id)

  return {
    deviceNamesOf: ({ context }: ExpertReport) =>
      Object.fromEntries(context.deviceIds.map((id) => [id, deviceName(id)])),
    subjectOf({ context: { deviceIds, range } }: ExpertReport) {
      const length = Date.parse(range.end) - Date.parse(range.start)
      const known = HISTORY_RANGES.find(({ ms }) => ms === length)
      const period = known && t(`history.v2.range_${known.id}`)
      return [deviceIds.map(deviceName).join(", "), period].filter(Boolean).join(" · ")
    },
  }
}
