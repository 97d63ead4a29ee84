import { Card } from "@/core/ui"
import { withDecimals } from "@/i18n"
import { computeVpdKpa } from "@/live/records"
import type { TrendSparklineInput } from "@/live/trends"
import { vpdColor } from "../model/live"
import { MetricTrendCard, readable } from "./MetricCards"
import type { OverviewView } from "./viewSettings"

interface VpdCardProps {
  temperature: number | undefined
  humidity: number | undefined
  view: OverviewView
  trend?: TrendSparklineInput
}

const SCALE_END_KPA = 3

export function VpdCard({ temperature, humidity, view, trend }: VpdCardProps) {
  const vpd =
    temperature === undefined || humidity === undefined
      ? null
      : computeVpdKpa(temperature, humidity)
  const colour = vpd === null ? "var(--muted-foreground)" : vpdColor(vpd)
  if (view === "chart" && trend) {
    return (
      <MetricTrendCard
        value={vpd ?? 0}
        empty={vpd === null}
        colour={colour}
        unit="kPa"
        label="VPD"
        decimals={2}
        trend={trend}
      />
    )
  }
  const fill = Math.min(100, ((vpd ?? 0) / SCALE_END_KPA) * 100)
  return (
    <Card className="space-y-2 p-4">
      <div className="flex items-baseline justify-between">
        <h3 className="text-sm font-medium">VPD</h3>
        <p className="tabular">
          <span className="text-2xl font-semibold">
            {vpd === null ? "—" : withDecimals(vpd, 2)}
          </span>{" "}
          <span className="text-sm text-muted-foreground">kPa</span>
        </p>
      </div>
      <div className="h-2 overflow-hidden rounded-full bg-muted">
        <div
          className="h-full rounded-full transition-[width] duration-500 ease-calm"
          style={{ width: `${fill}%`, backgroundColor: readable(colour) }}
        />
      </div>
      <div className="flex justify-between text-xs text-muted-foreground">
        <span>0</span>
        <span>{withDecimals(SCALE_END_KPA, 1)} kPa</span>
      </div>
    </Card>
  )
}
