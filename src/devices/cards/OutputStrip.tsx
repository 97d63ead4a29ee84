import { memo } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { BulbGlyph, FanGlyph } from "@/live/readouts"
import type { DeviceView } from "@/live/views"

const DEVICE_CARD_OUTPUTS = [
  { key: "fan_in_pct", labelKey: "velkor_fan.fan_in", Glyph: FanGlyph },
  { key: "fan_out_pct", labelKey: "velkor_fan.fan_out", Glyph: FanGlyph },
  { key: "light_pct", labelKey: "velkor_fan.light_label", Glyph: BulbGlyph },
] as const

export function OutputStrip({ view }: { view: DeviceView | undefined }) {
  return (
    <div
      data-testid="device-card-outputs"
      className={cn(
        "flex flex-wrap gap-y-3 rounded-xl bg-muted/60 py-3",
        !view?.detected && "outdated",
      )}
    >
      {DEVICE_CARD_OUTPUTS.map((output) => {
        const value = view?.values[output.key]
        const level = typeof value === "number" && Number.isFinite(value) ? value : null
        return (
          <OutputCell
            key={output.key}
            output={output}
            percent={level === null ? null : Math.round(level)}
            running={view?.detected ?? false}
          />
        )
      })}
    </div>
  )
}

interface OutputCellProps {
  output: (typeof DEVICE_CARD_OUTPUTS)[number]
  percent: number | null
  running: boolean
}

const OutputCell = memo(function OutputCell({ output, percent, running }: OutputCellProps) {
  const { t } = useTranslation()
  const { key, labelKey, Glyph } = output
  return (
    <div className="flex min-w-min flex-1 items-center justify-center gap-2 px-1">
      <span className={key === "light_pct" ? "text-warn" : "text-muted-foreground"}>
        <Glyph pct={running ? percent : 0} size={26} />
      </span>
      <span className="min-w-0">
        <span className="tabular block text-sm font-semibold">{percent ?? "—"}%</span>
        <span className="line-clamp-2 text-[0.6875rem] leading-tight break-words text-muted-foreground">
          {t(labelKey)}
        </span>
      </span>
    </div>
  )
})
