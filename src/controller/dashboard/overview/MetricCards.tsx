import type { ReactNode } from "react"
import { Card, cn } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import { SPARKLINE_BOX, sparklineOf, type TrendSparklineInput } from "@/live/trends"
import type { SpringPreset } from "../model/spring"
import { useSpringValue } from "../useSpringValue"
import type { OverviewView } from "./viewSettings"

export interface MetricCardProps {
  value: number | undefined
  spring?: SpringPreset
  colour: string
  unit: string
  label: string
  decimals?: number
  sublabel?: string
  empty?: boolean
  /** Stands in place of the value. */
  status?: string
}

interface MetricViewProps extends MetricCardProps {
  view: OverviewView
  max: number
  trend?: TrendSparklineInput
}

export function MetricView({ view, max, trend, ...card }: MetricViewProps) {
  if (view === "chart" && trend) return <MetricTrendCard {...card} trend={trend} />
  if (view === "numeric") return <MetricNumberCard {...card} />
  return <MetricGauge {...card} max={max} />
}

function ValueText({ value, spring, decimals = 1, empty }: MetricCardProps) {
  const smoothed = useSpringValue(value, spring)
  return empty ? "--" : withDecimals(smoothed, decimals)
}

function Reading(props: MetricCardProps) {
  const { status, unit, colour } = props
  if (status) return <p className="py-1.5 text-lg font-semibold text-muted-foreground">{status}</p>
  return (
    <p className="tabular flex items-baseline gap-1">
      <span className="text-reading font-semibold">
        <ValueText {...props} />
      </span>
      <span className="text-sm text-muted-foreground">{unit}</span>
      <Swatch colour={colour} />
    </p>
  )
}

/** The scale's hues are made for dark screens: on a white card they need some ink. */
export const readable = (colour: string) => `color-mix(in oklab, ${colour} 70%, var(--foreground))`

/** The reading itself stays in the text colour: hues of the scale are too pale for a bright day. */
function Swatch({ colour }: { colour: string }) {
  return (
    <span
      aria-hidden="true"
      className="ml-auto size-2.5 self-center rounded-full"
      style={{ backgroundColor: readable(colour) }}
    />
  )
}

function Names({
  label,
  sublabel,
  className,
}: {
  label: string
  sublabel?: string
  className?: string
}) {
  return (
    <div className={className}>
      <p className="text-sm font-medium">{label}</p>
      {sublabel && <p className="text-xs text-muted-foreground">{sublabel}</p>}
    </div>
  )
}

function MetricNumberCard(props: MetricCardProps) {
  return (
    <Card data-testid="metric-number" className="space-y-2 p-4">
      <Names label={props.label} sublabel={props.sublabel} />
      <Reading {...props} />
    </Card>
  )
}

const RADIUS = 52
const ARC = 0.75 * 2 * Math.PI * RADIUS
// 270 degrees from 10:30 clockwise through the top and the right to 7:30.
const ARC_START = -135

function MetricGauge(props: MetricCardProps & { max: number }) {
  const { value, max, colour, unit, status, empty } = props
  const fill = empty || status ? 0 : Math.min(1, Math.max(0, (value ?? 0) / max))
  const circle = {
    cx: 60,
    cy: 60,
    r: RADIUS,
    fill: "none",
    strokeWidth: 10,
    strokeLinecap: "round" as const,
  }
  return (
    <Card data-testid="metric-gauge" className="flex flex-col items-center gap-2 p-4 text-center">
      <div className="relative size-30">
        <svg viewBox="0 0 120 120" aria-hidden="true" className="size-full">
          <g transform={`rotate(${ARC_START} 60 60)`}>
            <circle {...circle} className="stroke-muted" strokeDasharray={`${ARC} 999`} />
            {fill > 0 && (
              <circle
                {...circle}
                stroke={readable(colour)}
                strokeDasharray={`${ARC * fill} 999`}
                style={{ transition: "stroke-dasharray 1s, stroke 0.5s" }}
              />
            )}
          </g>
        </svg>
        <div className="absolute inset-0 flex flex-col items-center justify-center px-5">
          {status ? (
            <span className="text-sm font-semibold text-muted-foreground">{status}</span>
          ) : (
            <>
              <span className="tabular text-2xl font-semibold">
                <ValueText {...props} />
              </span>
              {unit && <span className="text-xs text-muted-foreground">{unit}</span>}
            </>
          )}
        </div>
      </div>
      <Names label={props.label} sublabel={props.sublabel} />
    </Card>
  )
}

export function MetricTrendCard(props: MetricCardProps & { trend: TrendSparklineInput }) {
  const { trend, colour, label, decimals = 1, sublabel } = props
  const { points, window, hours, status, minSpan } = trend
  const { t } = useTranslation()
  const { paths, summary } = sparklineOf(points, window, minSpan)
  const state = status === "loading" || status === "error" ? status : paths ? "ready" : "empty"
  const { width, height } = SPARKLINE_BOX
  const stats: [string, number | undefined][] = [
    [t("velkor_fan.overview.stat_min", "Min"), summary?.min],
    [t("velkor_fan.overview.stat_avg", "Avg"), summary?.avg],
    [t("velkor_fan.overview.stat_max", "Max"), summary?.max],
  ]
  return (
    <Card data-testid="metric-trend" data-state={state} className="space-y-2 p-4">
      <Names label={label} sublabel={sublabel} />
      <Reading {...props} />
      <svg
        role="img"
        aria-label={t("velkor_fan.overview.trend_label", "{{sensor}}: last {{hours}} hours", {
          sensor: label,
          hours,
        })}
        viewBox={`0 0 ${width} ${height}`}
        preserveAspectRatio="none"
        className={cn("h-12 w-full", state === "loading" && "animate-pulse")}
        style={{ color: readable(colour) }}
      >
        {paths ? (
          <>
            <path d={paths.area} fill="currentColor" opacity={0.15} />
            <TrendLine d={paths.line} />
          </>
        ) : (
          <TrendLine d={`M0 ${height / 2}H${width}`} className="text-input" />
        )}
      </svg>
      {state === "error" && <p className="text-xs">{t("common.read_failed")}</p>}
      <dl data-testid="metric-trend-stats" className="tabular flex justify-between gap-1 text-xs">
        {stats.map(([name, value]) => (
          <div key={name}>
            <dt className="text-muted-foreground">{name}</dt>
            <dd className="font-medium">{value == null ? "--" : withDecimals(value, decimals)}</dd>
          </div>
        ))}
      </dl>
    </Card>
  )
}

function TrendLine({ d, className }: { d: string; className?: string }): ReactNode {
  return (
    <path
      d={d}
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      vectorEffect="non-scaling-stroke"
      className={className}
    />
  )
}
