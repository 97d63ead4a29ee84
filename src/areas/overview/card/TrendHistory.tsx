import {
  buildSparklinePaths,
  filterPointsToWindow,
  type OverviewTrends,
  SPARKLINE_BOX,
  type SparklinePaths,
  summarizePoints,
  TREND_MIN_SPAN,
  useOverviewTrends,
} from "@/areas/trends"
import { METRIC_COLORS } from "@/controller/exits"
import { cn } from "@/core/ui"
import type { DeviceView } from "@/devices/live"
import { sensorDecimals } from "@/devices/stats"
import { useTranslation } from "@/i18n"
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
  const history = useOverviewTrends({ deviceId: view.uuid, hours: TREND_HOURS, enabled: live })
  return (
    <div
      data-testid="ov2-history"
      data-state={history.status}
      className={cn(!view.detected && "outdated")}
    >
      <p className="text-[11px] text-muted-foreground">{t("overview.v2.last_6h")}</p>
      <div className="mt-1 grid grid-cols-4 gap-3">
        {OVERVIEW_SPARKS.map(({ key, labelKey }, index) => {
          const { paths, range } = readTrend(key, history)
          return (
            <div
              key={key}
              data-testid={`ov2-spark-${key}`}
              data-drawn={paths !== null}
              className="min-w-0"
            >
              <Sparkline
                key={drawKey}
                paths={paths}
                color={METRIC_COLORS[key]}
                delayMs={motion ? index * 90 : null}
              />
              <p className="mt-1 truncate text-[11px] leading-tight font-medium">{t(labelKey)}</p>
              <p className="tabular truncate text-[11px] leading-tight text-muted-foreground">
                {range}
              </p>
            </div>
          )
        })}
      </div>
    </div>
  )
}

type SparkKey = (typeof OVERVIEW_SPARKS)[number]["key"]

function readTrend(key: SparkKey, { trends, window }: OverviewTrends) {
  if (!window) return { paths: null, range: "—" }
  const points = filterPointsToWindow(trends[key] ?? [], window)
  const summary = summarizePoints(points)
  const decimals = sensorDecimals(key)
  return {
    paths: buildSparklinePaths(points, window, TREND_MIN_SPAN[key]),
    range: summary ? `${summary.min.toFixed(decimals)}–${summary.max.toFixed(decimals)}` : "—",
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
    <svg
      aria-hidden
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      className="h-9 w-full"
      // Another element once there are data, so that the reveal starts with them.
      key={paths ? "drawn" : "empty"}
      style={
        paths && delayMs !== null
          ? {
              animation: `ov2-spark-reveal 1.2s cubic-bezier(.3, .7, .2, 1) ${delayMs}ms both`,
            }
          : undefined
      }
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
  )
}
