import { BulbGlyph, FanGlyph } from "@/areas/trends"
import { cn } from "@/core/ui"
import type { DeviceView } from "@/devices/live"
import { useTranslation } from "@/i18n"

const DEVICE_CARD_OUTPUTS = [
  { key: "fan_in_pct", labelKey: "velkor_fan.fan_in", Glyph: FanGlyph },
  { key: "fan_out_pct", labelKey: "velkor_fan.fan_out", Glyph: FanGlyph },
  { key: "light_pct", labelKey: "velkor_fan.light_label", Glyph: BulbGlyph },
] as const

export function OutputStrip({ view }: { view: DeviceView | undefined }) {
  const { t } = useTranslation()
  return (
    <div
      data-testid="device-card-outputs"
      className={cn(
        "grid grid-cols-3 rounded-xl bg-muted/60 py-3",
        !view?.detected && "opacity-55 grayscale",
      )}
    >
      {DEVICE_CARD_OUTPUTS.map(({ key, labelKey, Glyph }) => {
        const value = view?.values[key]
        const level = typeof value === "number" && Number.isFinite(value) ? value : null
        return (
          <div key={key} className="flex min-w-0 items-center justify-center gap-2 px-1">
            <span className={key === "light_pct" ? "text-warn" : "text-muted-foreground"}>
              <Glyph pct={view?.detected ? level : 0} size={26} />
            </span>
            <span className="min-w-0">
              <span className="tabular block text-sm font-semibold">
                {level === null ? "—" : Math.round(level)}%
              </span>
              <span className="block truncate text-[11px] text-muted-foreground">
                {t(labelKey)}
              </span>
            </span>
          </div>
        )
      })}
    </div>
  )
}
