import { cn } from "@/core/ui"
import { withDecimals } from "@/i18n"
import { RollingNumber } from "@/live/readouts"
import { METRIC_COLORS } from "@/live/stats"
import type { LiveMetric, LiveMetricKey } from "@/live/views"

export function metricColor(key: LiveMetricKey): string {
  return key === "light" ? "currentColor" : METRIC_COLORS[key]
}

function readingText({ value, decimals }: LiveMetric): string {
  return value === null ? "—" : withDecimals(value, decimals)
}

function Swatch({ metricKey }: { metricKey: LiveMetricKey }) {
  return (
    <span
      aria-hidden="true"
      className="inline-block size-1.5 shrink-0 rounded-full"
      style={{ backgroundColor: metricColor(metricKey) }}
    />
  )
}

interface SelectedMetricProps {
  metric: LiveMetric
  motion: boolean
  rollKey: string
}

export function SelectedMetric({ metric, motion, rollKey }: SelectedMetricProps) {
  const text = readingText(metric)
  return (
    <div
      title={metric.value === null ? undefined : `${text} ${metric.unit}`}
      className="min-w-min flex-1"
    >
      <p className="tabular flex items-baseline gap-1 text-2xl font-semibold">
        {metric.value === null ? (
          text
        ) : (
          <RollingNumber text={text} motion={motion} rollKey={rollKey} />
        )}
        <span className="text-xs font-normal text-muted-foreground">{metric.unit}</span>
      </p>
      <p className="flex items-center gap-1.5 text-xs text-muted-foreground contain-inline-size">
        <Swatch metricKey={metric.key} />
        <span className="truncate">{metric.label}</span>
      </p>
    </div>
  )
}

interface MetricStripProps {
  metrics: LiveMetric[]
  selected: number
  onSelect: (index: number) => void
  className?: string
}

export function MetricStrip({ metrics, selected, onSelect, className }: MetricStripProps) {
  return (
    <div data-testid="device-card-metrics" className={cn("flex flex-wrap gap-x-1", className)}>
      {metrics.map((metric, index) => (
        <button
          key={metric.key}
          type="button"
          title={metric.label}
          aria-pressed={index === selected}
          data-testid={`device-card-metric-${metric.key}`}
          onClick={(event) => {
            event.stopPropagation()
            onSelect(index)
          }}
          className={cn(
            "flex min-h-14 min-w-max flex-1 flex-col items-center justify-center border-b-2",
            index === selected ? "border-foreground" : "border-transparent text-muted-foreground",
          )}
        >
          <span className="tabular text-sm font-semibold">
            {readingText(metric)}
            <span className="ml-0.5 text-[10px] font-normal">{metric.unit}</span>
          </span>
          <span className="flex w-full items-center justify-center gap-0.5 text-[10px] contain-inline-size sm:gap-1 sm:text-[11px]">
            <Swatch metricKey={metric.key} />
            <span className="truncate">{metric.label}</span>
          </span>
        </button>
      ))}
    </div>
  )
}
