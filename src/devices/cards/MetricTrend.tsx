import { memo } from "react"
import { useTranslation, withDecimals } from "@/i18n"
import { sensorDecimals } from "@/live/stats"
import { sparklineOf, TREND_MIN_SPAN, useOverviewTrends } from "@/live/trends"
import type { LiveMetricKey } from "@/live/views"
import { metricColor } from "./Metrics"

const TREND_HOURS = 6

interface MetricTrendProps {
  metricKey: LiveMetricKey
  deviceId: string
  enabled: boolean
}

function useMetricTrend({ metricKey, deviceId, enabled }: MetricTrendProps) {
  const { status, trends, window } = useOverviewTrends({ deviceId, hours: TREND_HOURS, enabled })
  if (metricKey === "light") return { summary: null, paths: null, hasFailed: false }
  return {
    ...sparklineOf(trends[metricKey], window, TREND_MIN_SPAN[metricKey]),
    hasFailed: status === "error",
  }
}

export const MetricTrend = memo(function MetricTrend(props: MetricTrendProps) {
  const { t } = useTranslation()
  const { summary, paths, hasFailed } = useMetricTrend(props)
  const color = metricColor(props.metricKey)
  const decimals = sensorDecimals(props.metricKey === "light" ? "co2" : props.metricKey)
  return (
    // It is the first to give way, and with large text it takes a line of its own.
    <div className="max-w-30 grow-[99] basis-22">
      <p className="flex items-baseline flex-wrap justify-between gap-x-2 text-[0.625rem] leading-tight whitespace-nowrap text-muted-foreground">
        {t("overview.v2.last_6h")}
        <span className="tabular">
          {summary
            ? `${withDecimals(summary.min, decimals)}–${withDecimals(summary.max, decimals)}`
            : "—"}
        </span>
      </p>
      {hasFailed && <p className="text-[0.625rem] leading-tight">{t("common.read_failed")}</p>}
      <svg
        aria-hidden="true"
        viewBox="0 0 120 36"
        preserveAspectRatio="none"
        className="mt-1 h-9 w-full"
      >
        {paths ? (
          <>
            <path d={paths.area} fill={color} fillOpacity={0.14} />
            <path
              d={paths.line}
              fill="none"
              stroke={color}
              strokeWidth={1.7}
              strokeLinecap="round"
              vectorEffect="non-scaling-stroke"
            />
          </>
        ) : (
          <line
            x1={0}
            x2={120}
            y1={18}
            y2={18}
            stroke="currentColor"
            strokeOpacity={0.2}
            strokeDasharray="3 3"
          />
        )}
      </svg>
    </div>
  )
})
