import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

const HEIGHTS = [6, 10, 14, 18]
const THRESHOLDS = [-80, -70, -60, -50]

export function WifiSignalIndicator({ rssi }: { rssi: number | null | undefined }) {
  const { t } = useTranslation()
  const known = typeof rssi === "number"
  const bars = known ? THRESHOLDS.filter((threshold) => rssi > threshold).length : 0
  return (
    <span
      title={known ? `${rssi} dBm` : t("velkor_fan.unknown", "Unknown")}
      className="flex items-center gap-2 text-sm"
    >
      <span aria-hidden="true" className="flex items-end gap-0.5">
        {HEIGHTS.map((height, index) => (
          <span
            key={height}
            style={{ height }}
            className={cn("w-1 rounded-sm", index < bars ? "bg-leaf" : "bg-input")}
          />
        ))}
      </span>
      <span className="tabular">
        {known ? `${rssi} dBm` : t("overview.v2.no_signal", "No signal")}
      </span>
    </span>
  )
}
