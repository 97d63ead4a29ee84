import { memo } from "react"
import { cn } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import { METRIC_COLORS, sensorDecimals } from "@/live/stats"
import {
  type OverviewTrends,
  SPARKLINE_BOX,
  type SparklinePaths,
  sparklineOf,
  TREND_MIN_SPAN,
  type TrendMetric,
  useOverviewTrends,
} from "@/live/trends"
import type { DeviceView } from "@/live/views"
import { OVERVIEW_SPARKS, TREND_HOURS } from "./readings"
import "../overview.css"

interface TrendHistoryProps {
  view: DeviceView
  live: boolean
  motion: boolean
  /** Another key draws the lines again. */
  drawKey: number
}

export function TrendHistory({ view, live, motion, drawKey }: TrendHistoryProps) {
  const { t } = useTranslation()
  const { status, trends, window } = useOverviewTrends({
    deviceId: view.uuid,
    hours: TREND_HOURS,
    enabled: live,
  })
  return (
    <div data-testid="ov2-history" data-state={status} className={cn(!view.detected && "outdated")}>
      <p className="text-[0.6875rem] text-muted-foreground">
        {t("overview.v2.last_6h")}
        {status === "error" && ` · ${t("common.read_failed")}`}
      </p>
      <div className="mt-1 flex flex-wrap gap-3">
        {OVERVIEW_SPARKS.map(({ key, labelKey }, index) => (
          <Trend
            key={key}
            metric={key}
            label={t(labelKey)}
            points={trends[key]}
            window={window}
            drawKey={drawKey}
            delayMs={motion ? index * 90 : null}
          />
        ))}
      </div>
    </div>
  )
}

interface TrendProps extends Pick<SparklineProps, "delayMs">, Pick<TrendHistoryProps, "drawKey"> {
  metric: (typeof OVERVIEW_SPARKS)[number]["key"]
  label: string
  points: OverviewTrends["trends"][TrendMetric]
  window: OverviewTrends["window"]
}

/** Six hours change once a minute, the readings beside them all the time. */
const Trend = memo(function Trend(props: TrendProps) {
  const { metric, label, points, window, drawKey, delayMs } = props
  const { paths, range } = readTrend(metric, points, window)
  return (
    <div
      data-testid={`ov2-spark-${metric}`}
      data-drawn={paths !== null}
      className="min-w-min flex-1"
    >
      <Sparkline key={drawKey} paths={paths} color={METRIC_COLORS[metric]} delayMs={delayMs} />
      <p className="mt-1 truncate text-[0.6875rem] leading-tight font-medium contain-inline-size">
        {label}
      </p>
      <p className="tabular whitespace-nowrap text-[0.6875rem] leading-tight text-muted-foreground">
        {range}
      </p>
    </div>
  )
})

function readTrend(
  metric: TrendProps["metric"],
  received: TrendProps["points"],
  window: TrendProps["window"],
) {
  const { paths, summary } = sparklineOf(received, window, TREND_MIN_SPAN[metric])
  const decimals = sensorDecimals(metric)
  return {
    paths,
    range: summary
      ? `${withDecimals(summary.min, decimals)}–${withDecimals(summary.max, decimals)}`
      : "—",
  }
}

interface SparklineProps {
  paths: SparklinePaths | null
  color: string
  /** Null draws the line at once. */
  delayMs: number | null
}

function Sparkline({ paths, color, delayMs }: SparklineProps) {
  const { width, height } = SPARKLINE_BOX
  return (
    <div className="relative h-9 overflow-hidden">
      <svg
        aria-hidden
        viewBox={`0 0 ${width} ${height}`}
        preserveAspectRatio="none"
        className="size-full"
      >
        {paths ? (
          <>
            <path d={paths.area} fill={color} fillOpacity={0.18} />
            <path
              d={paths.line}
              fill="none"
              stroke={color}
              strokeWidth={1.6}
              strokeLinecap="round"
              strokeLinejoin="round"
              vectorEffect="non-scaling-stroke"
            />
          </>
        ) : (
          <path
            d={`M0 ${height / 2}H${width}`}
            stroke="currentColor"
            strokeOpacity={0.3}
            strokeDasharray="4 4"
            vectorEffect="non-scaling-stroke"
          />
        )}
      </svg>
      {paths && delayMs !== null && (
        // Drawing more of the line with each frame would take far longer than uncovering it.
        <span
          className="absolute -inset-x-px inset-y-0 translate-x-full bg-card"
          style={{
            animation: `ov2-spark-reveal 1.2s cubic-bezier(.3, .7, .2, 1) ${delayMs}ms backwards`,
          }}
        />
      )}
    </div>
  )
}
