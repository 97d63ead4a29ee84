import { Badge } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import type { DashboardWidgetProps } from "../model/definition"
import { gaugeFraction, gaugeNumber } from "../model/gauge"
import { useWidgetValue } from "./useWidgetValue"
import { Reading, WidgetCard } from "./WidgetCard"

export default function GaugeWidget({ definition }: DashboardWidgetProps) {
  const { t } = useTranslation()
  const { min = 0, max = 100, target, unit = "" } = definition
  const value = gaugeNumber(useWidgetValue(definition, definition.value))
  const isKnown = Number.isFinite(value)
  const degrees = isKnown ? gaugeFraction(value, min, max) * 360 : 0

  return (
    <WidgetCard
      definition={definition}
      fallbackTitle="gauge"
      aside={<Reading text={isKnown ? withDecimals(value, 1) : "—"} unit={unit} />}
    >
      <div
        className="mx-auto mt-5 flex size-36 items-center justify-center rounded-full"
        style={{
          background: `conic-gradient(var(--leaf) ${degrees}deg, var(--muted) ${degrees}deg)`,
        }}
      >
        <span className="tabular flex size-28 items-center justify-center rounded-full bg-card text-sm text-muted-foreground">
          {min}
          {unit} / {max}
          {unit}
        </span>
      </div>
      {target != null && (
        <Badge variant="outline" className="absolute right-4 bottom-4">
          {t("device.obj", "Obj.")} {target}
          {unit}
        </Badge>
      )}
    </WidgetCard>
  )
}
