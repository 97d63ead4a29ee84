import { cn } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import { RollingNumber } from "@/live/readouts"
import { METRIC_COLORS } from "@/live/stats"
import { toFiniteNumber } from "@/live/telemetry"
import { buildLiveMetrics, type DeviceView, type LiveMetric } from "@/live/views"
import { OVERVIEW_OUTPUTS } from "./readings"

interface TelemetryStripProps {
  view: DeviceView
  motion: boolean
  rollKey: string
}

export function TelemetryStrip({ view, motion, rollKey }: TelemetryStripProps) {
  const { t } = useTranslation()
  return (
    <div
      data-testid="ov2-telemetry"
      className={cn(
        "flex flex-wrap justify-between gap-x-[0.3em] gap-y-2",
        !(view.detected && view.sensorsFresh) && "outdated",
      )}
    >
      {buildLiveMetrics(view.values, t).map((metric) => (
        <Metric key={metric.key} metric={metric} motion={motion} rollKey={rollKey} />
      ))}
    </div>
  )
}

interface MetricProps extends Omit<TelemetryStripProps, "view"> {
  metric: LiveMetric
}

function Metric({ metric: { key, value, decimals, unit, label }, motion, rollKey }: MetricProps) {
  return (
    <div data-testid={`ov2-metric-${key}`}>
      <p className="tabular flex items-baseline text-base leading-none font-semibold tracking-tight @[18.5rem]:text-lg @[20.5rem]:text-xl @md:text-2xl">
        {value === null ? (
          "—"
        ) : (
          <RollingNumber text={withDecimals(value, decimals)} motion={motion} rollKey={rollKey} />
        )}
        <span className="ml-0.5 text-[0.625rem] font-medium tracking-normal text-muted-foreground">
          {unit}
        </span>
      </p>
      <p className="mt-1 flex items-center gap-1 text-[0.6875rem] text-muted-foreground">
        <span
          aria-hidden
          className="size-1.5 shrink-0 rounded-[2px]"
          style={{ backgroundColor: key === "light" ? "currentColor" : METRIC_COLORS[key] }}
        />
        <span className="truncate">{label}</span>
      </p>
    </div>
  )
}

export function Outputs({ view: { values, detected } }: { view: DeviceView }) {
  const { t } = useTranslation()
  return (
    <div data-testid="ov2-outputs" className={cn("flex flex-wrap gap-2", !detected && "outdated")}>
      {OVERVIEW_OUTPUTS.map(({ key, labelKey, Glyph }) => {
        const value = values[key] == null ? null : toFiniteNumber(values[key])
        return (
          <div
            key={key}
            data-testid={`ov2-output-${key}`}
            className="grid min-w-min flex-1 grid-cols-[auto_1fr] items-center gap-x-1.5 rounded-xl bg-muted/70 px-2 py-2 @[21rem]:gap-x-2 @[21rem]:px-2.5"
          >
            <span className={cn("@md:row-span-2", key === "light_pct" ? "text-warn" : "text-leaf")}>
              <Glyph pct={detected ? value : 0} size={28} />
            </span>
            <span className="tabular text-base leading-5 font-semibold @[21rem]:text-lg @md:text-base @md:leading-4">
              {value === null ? "—" : `${Math.round(value)}%`}
            </span>
            <span className="col-span-2 mt-1 line-clamp-2 contain-inline-size text-[0.6875rem] leading-tight text-muted-foreground @md:col-span-1 @md:mt-0">
              {t(labelKey)}
            </span>
          </div>
        )
      })}
    </div>
  )
}
