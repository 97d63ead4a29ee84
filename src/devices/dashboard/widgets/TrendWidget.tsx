import { useTranslation } from "@/i18n"
import type { DashboardWidgetProps, TrendStripPoint } from "../model/definition"
import { useWidgetValue } from "./useWidgetValue"
import { WidgetCard } from "./WidgetCard"

const BARS_SHOWN = 30

export default function TrendWidget({ definition }: DashboardWidgetProps) {
  const { t } = useTranslation()
  const live = useWidgetValue(definition, undefined)
  const points: TrendStripPoint[] = Array.isArray(live) ? live : (definition.points ?? [])
  const series = definition.series ?? []

  return (
    <WidgetCard definition={definition} fallbackTitle="trend">
      {points.length > 1 ? (
        <div className="mt-4 flex h-28 items-end gap-1">
          {points.slice(-BARS_SHOWN).map((point, index) => (
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place in the strip
              key={index}
              title={`${point.x}: ${point.y}`}
              className="min-w-0 flex-1 rounded-t-sm bg-leaf/70"
              style={{ height: `${Math.min(100, Math.max(4, point.y))}%` }}
            />
          ))}
        </div>
      ) : (
        <p className="mt-4 flex h-28 items-center justify-center text-sm text-muted-foreground">
          {t("velkor_fan.common.no_data", "No data")}
        </p>
      )}
      {series.length > 0 && (
        <p className="mt-3 text-sm text-muted-foreground">
          {t("device.series", "Series:")} {series.join(", ")}
        </p>
      )}
    </WidgetCard>
  )
}
