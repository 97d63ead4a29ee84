import { ChartLine, Gauge, Hash } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { TREND_HOUR_OPTIONS } from "@/live/trends"
import type { LightSensorState } from "../model/live"
import { nextOf, type OverviewView } from "./viewSettings"

const VIEW_ICONS = { gauge: Gauge, numeric: Hash, chart: ChartLine }

interface TelemetryToolbarProps {
  view: OverviewView
  onToggleView(): void
  hours: number
  onToggleHours(): void
  lightSensor: LightSensorState
}

export function TelemetryToolbar(props: TelemetryToolbarProps) {
  const { view, onToggleView, hours, onToggleHours, lightSensor } = props
  const { t } = useTranslation()
  const Icon = VIEW_ICONS[view]
  const viewName = t("velkor_fan.overview.view_toggle", "Reading view: {{view}} (tap to change)", {
    view: t(`velkor_fan.overview.view_${view}`),
  })
  const rangeName = t(
    "velkor_fan.overview.range_toggle",
    "Chart range: last {{hours}} h (tap for {{next}} h)",
    { hours, next: nextOf(TREND_HOUR_OPTIONS as readonly number[], hours) },
  )
  return (
    <div className="flex items-center gap-2">
      <Button
        variant="outline"
        size="icon"
        data-testid="telemetry-view-toggle"
        data-view={view}
        aria-label={viewName}
        title={viewName}
        onClick={onToggleView}
      >
        <Icon aria-hidden="true" />
      </Button>
      {view === "chart" && (
        <Button
          variant="outline"
          className="tabular px-3"
          data-testid="telemetry-range-toggle"
          aria-label={rangeName}
          title={rangeName}
          onClick={onToggleHours}
        >
          {t("velkor_fan.overview.range_hours", "{{hours}} h", { hours })}
        </Button>
      )}
      <LightSensorReadout state={lightSensor} />
    </div>
  )
}

function LightSensorReadout({ state }: { state: LightSensorState }) {
  const { t } = useTranslation()
  const label = t("velkor_fan.light_sensor", "Light sensor")
  const text = {
    offline: () => t("velkor_fan.offline", "Offline"),
    disconnected: () => t("velkor_fan.not_connected", "No conn."),
    missing: () => "--",
    value: () => (state.kind === "value" ? `${state.value} %` : ""),
  }[state.kind]()
  return (
    <div
      data-testid="light-sensor-readout"
      data-state={state.kind}
      title={`${label}: ${text}`}
      className="ml-auto text-right leading-tight"
    >
      <p className="tabular text-sm font-semibold">{text}</p>
      <p className="text-xs text-muted-foreground">{label}</p>
    </div>
  )
}
