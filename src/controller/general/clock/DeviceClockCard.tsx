import { useQuery } from "@tanstack/react-query"
import { useServiceClock } from "@/core/clock"
import { deviceReads } from "@/core/deviceApi"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type DeviceClockReport, useDashboardTelemetryStore } from "@/live/telemetry"
import { freshAge, newestReport } from "../model/deviceTime"
import { fetchDeviceClock } from "./clockApi"
import { DayCounter } from "./DayCounter"
import { TimeForm } from "./TimeForm"
import { useClockRequests } from "./useClockRequests"

interface DeviceClockCardProps {
  deviceId: string
  disabled: boolean
}

export function DeviceClockCard(props: DeviceClockCardProps) {
  return <ClockOfDevice key={props.deviceId} {...props} />
}

function ClockOfDevice({ deviceId, disabled }: DeviceClockCardProps) {
  const clock = useQuery({
    queryKey: [...deviceReads, deviceId, "clock"],
    queryFn: () => fetchDeviceClock(deviceId),
    refetchInterval: 5000,
  })
  const { busy, request } = useClockRequests()
  const live = useDashboardTelemetryStore(({ telemetry }) => telemetry.device_clock_report)
  const report = newestReport(live as DeviceClockReport | null, clock.data?.reported, deviceId)
  const hasBeenRead = clock.isFetched
  const blocked = disabled || busy || !hasBeenRead
  const inputs = { deviceId, blocked, busy, request }
  return (
    <div className="space-y-4">
      <ReportLine report={report} />
      <TimeForm
        // The first answer fills in the form; later ones leave the user's choices alone.
        key={String(clock.data !== undefined)}
        {...inputs}
        document={clock.data}
        onRequested={() => clock.refetch()}
      />
      <DayCounter {...inputs} reported={report?.day_counter ?? undefined} />
    </div>
  )
}

function ReportLine({ report }: { report: DeviceClockReport | undefined }) {
  const { t } = useTranslation()
  const age = freshAge(report, useServiceClock(10_000))
  return (
    <div className="rounded-xl bg-muted px-3 py-2.5">
      <p data-testid="clock-device-time" className="flex items-center gap-2 text-sm font-medium">
        <span
          aria-hidden="true"
          className={cn("size-2 shrink-0 rounded-full", age === undefined ? "bg-input" : "bg-leaf")}
        />
        <span className="tabular">
          {t("velkor_fan.general.clock_device_time", "Controller reports")}:{" "}
          {report
            ? `${report.date ?? "—"} ${report.time ?? "—"}`
            : t("velkor_fan.general.clock_no_report", "No report yet")}
        </span>
      </p>
      <p data-testid="clock-freshness" className="mt-0.5 pl-4 text-xs text-muted-foreground">
        {age === undefined
          ? t("velkor_fan.general.clock_not_current", "Current date and time unconfirmed")
          : t("velkor_fan.general.clock_received_ago", "Received {{seconds}} s ago", {
              seconds: age,
            })}
      </p>
    </div>
  )
}
