import { Check } from "lucide-react"
import { memo } from "react"
import { Button, cn } from "@/core/ui"
import { type DeviceValues, useHistoryLatestValues } from "@/history/lines"
import { inkOn, type SeriesStyle } from "@/history/plot"
import {
  formatSensorValue,
  getHistorySensor,
  HistorySensorCatalog,
  type HistorySeriesRef,
} from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { DeviceDot } from "./DeviceDot"
import { HistorySensorIcon } from "./HistorySensorIcon"
import type { HistoryDevice } from "./model/areaGroups"

interface HistorySensorDockProps {
  devices: readonly HistoryDevice[]
  styleOf: (ref: HistorySeriesRef) => SeriesStyle | undefined
  onToggle: (ref: HistorySeriesRef) => void
  locale: string
}

/** Stands still while the chart above it follows the fingers. */
export const HistorySensorDock = memo(function HistorySensorDock(props: HistorySensorDockProps) {
  const { devices } = props
  const values = useHistoryLatestValues(devices.map(({ key }) => key))
  return (
    <div
      data-testid="history-sensor-dock"
      className="grid gap-5 lg:grid-cols-[repeat(auto-fit,minmax(26rem,1fr))]"
    >
      {devices.map((device, index) => (
        <section key={device.key} aria-label={device.record.name} className="min-w-0">
          <h3 className="mb-2 flex items-center gap-2 text-sm font-medium">
            <DeviceDot devices={[device]} />
            <span className="truncate">{device.record.name}</span>
          </h3>
          <DeviceTiles
            {...props}
            device={device.key}
            isSilent={device.record.status === "offline"}
            known={values[index]}
          />
        </section>
      ))}
    </div>
  )
})

interface DeviceTilesProps extends HistorySensorDockProps {
  device: string
  /** Its newest values may be hours old. */
  isSilent: boolean
  known: DeviceValues | undefined
}

function DeviceTiles({ device, isSilent, known, styleOf, onToggle, locale }: DeviceTilesProps) {
  const { t } = useTranslation()
  if (!known || known.kind === "loading") {
    return (
      <div aria-busy="true" className={GRID}>
        {["first", "second", "third", "fourth"].map((place) => (
          <span key={place} className="h-24 animate-pulse rounded-xl bg-muted" />
        ))}
      </div>
    )
  }
  if (known.kind === "failed") return <Failure onRetry={known.retry} />
  if (known.values.size === 0) {
    return (
      <p data-testid={`history-no-sensors-${device}`} className="text-sm text-muted-foreground">
        {t("history.v2.no_sensors")}
      </p>
    )
  }
  return (
    <>
      {known.age === "outdated" && <Failure onRetry={known.retry} />}
      <div
        aria-busy={known.age === "awaited"}
        className={cn(GRID, (known.age !== "current" || isSilent) && "text-muted-foreground")}
      >
        {HistorySensorCatalog.map(({ id }) => {
          const value = known.values.get(id)
          const ref = { device, sensor: id }
          return (
            value !== undefined && (
              <SensorTile
                key={id}
                seriesRef={ref}
                value={known.age === "awaited" ? "…" : formatSensorValue(id, value, locale)}
                style={styleOf(ref)}
                onToggle={onToggle}
              />
            )
          )
        })}
      </div>
    </>
  )
}

function Failure({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <div role="alert" className="flex items-center gap-2 text-sm text-muted-foreground">
      {t("history.v2.error", "No se pudo cargar el historial")}
      <Button variant="ghost" size="sm" onClick={onRetry}>
        {t("history.v2.retry", "Reintentar")}
      </Button>
    </div>
  )
}

const GRID = "grid grid-cols-4 gap-2"

interface SensorTileProps {
  seriesRef: HistorySeriesRef
  value: string
  /** While its line is in the chart. */
  style: SeriesStyle | undefined
  onToggle: (ref: HistorySeriesRef) => void
}

function SensorTile({ seriesRef, value, style, onToggle }: SensorTileProps) {
  const { t } = useTranslation()
  const { device, sensor } = seriesRef
  const colored = style && { backgroundColor: style.color, color: inkOn(style.color) }
  return (
    <button
      type="button"
      aria-pressed={style !== undefined}
      data-testid={`history-tile-${device}-${sensor}`}
      onClick={() => onToggle(seriesRef)}
      className={cn(
        "relative flex min-w-0 flex-col items-center rounded-xl border bg-card px-1 pt-2.5 pb-2",
        "transition-[border-color,transform] duration-150 ease-calm hover:border-input active:scale-97",
      )}
      style={{ borderColor: style?.color }}
    >
      <span
        className="flex size-9 items-center justify-center rounded-full bg-muted text-muted-foreground transition-colors"
        style={colored}
      >
        <HistorySensorIcon sensor={sensor} className="size-5" />
      </span>
      <span className="mt-1.5 w-full truncate text-center text-[11px] text-muted-foreground">
        {t(`history.v2.sensor_short.${sensor}`)}
      </span>
      <span className="tabular w-full truncate text-center text-[13px] leading-tight font-semibold">
        {value} <span className="text-[10px] font-medium">{getHistorySensor(sensor).unit}</span>
      </span>
      {style && (
        <span
          aria-hidden="true"
          className="absolute -top-1.5 -right-1.5 flex size-4.5 items-center justify-center rounded-full ring-2 ring-background"
          style={colored}
        >
          <Check className="size-3" strokeWidth={3.5} />
        </span>
      )}
    </button>
  )
}
