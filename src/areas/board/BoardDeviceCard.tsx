import { useNavigate } from "react-router"
import { cn } from "@/core/ui"
import { DeviceIcon, resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation, withDecimals } from "@/i18n"
import { buildLiveMetrics, type DeviceView, formatAge, type LiveMetricKey } from "@/live/views"
import { RING_STYLES } from "./BoardTile"

const METRIC_SQUARES: Record<LiveMetricKey, string> = {
  co2: "bg-metric-co2",
  temp: "bg-metric-temp",
  humidity: "bg-metric-humidity",
  vpd: "bg-metric-vpd",
  light: "bg-amber-500",
}

const BOARD_OUTPUTS = [
  { key: "fan_in_pct", labelKey: "velkor_fan.fan_in" },
  { key: "fan_out_pct", labelKey: "velkor_fan.fan_out" },
  { key: "light_pct", labelKey: "velkor_fan.light_label" },
] as const

export function BoardDeviceCard({ view, hasAlarm }: { view: DeviceView; hasAlarm: boolean }) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const { device, uuid, values, detected, sensorsFresh } = view
  const ring = hasAlarm ? "bad" : detected ? "ok" : "off"
  const main = buildLiveMetrics(values, t).find((metric) => metric.value !== null)
  const outputs = BOARD_OUTPUTS.flatMap(({ key, labelKey }) => {
    const level = values[key]
    return typeof level === "number" && Number.isFinite(level)
      ? [{ key, label: t(labelKey), level: Math.round(level) }]
      : []
  })
  const stale = !(detected && sensorsFresh) && "text-muted-foreground grayscale"
  return (
    <article
      data-testid={`area-board-device-${uuid}`}
      data-alarm={hasAlarm}
      data-detected={detected}
      className={cn(
        "relative flex min-w-0 flex-col gap-3 rounded-2xl border bg-card p-3 transition-colors hover:bg-accent/40",
        RING_STYLES[ring],
      )}
    >
      <span className="flex w-full min-w-0 items-center gap-2">
        <DeviceIcon
          imageUrl={resolveDeviceImageUrl(device.dashboard_id)}
          FallbackIcon={resolveDeviceFallbackIcon(device)}
          status={detected ? "online" : "offline"}
          size="sm"
        />
        <button
          type="button"
          aria-label={t("overview.v2.open_device", { name: device.name })}
          onClick={() => navigate("/devices", { state: { overviewDeviceId: uuid } })}
          // It reaches over the whole card, whose readings stay readable text.
          className="min-w-0 text-left after:absolute after:inset-0"
        >
          <span className="line-clamp-2 text-sm leading-tight font-semibold break-words">
            {device.name}
          </span>
        </button>
      </span>
      <span data-testid="area-board-device-main" className={cn("block", stale)}>
        <span className="tabular flex items-baseline gap-1">
          <span className="text-reading font-semibold">
            {main?.value == null ? "—" : withDecimals(main.value, main.decimals)}
          </span>
          {main && <span className="text-sm text-muted-foreground">{main.unit}</span>}
        </span>
        {main && (
          <span className="mt-1 flex items-center gap-1.5 text-xs">
            <span aria-hidden className={cn("size-2 rounded-xs", METRIC_SQUARES[main.key])} />
            {main.label}
          </span>
        )}
      </span>
      {outputs.length > 0 && (
        <span
          data-testid="area-board-device-outputs"
          className={cn("grid w-full gap-0.5 text-xs", stale)}
        >
          {outputs.map(({ key, label, level }) => (
            <span key={key} className="flex items-baseline justify-between gap-2">
              <span className="min-w-0 break-words text-muted-foreground">{label}</span>
              <span className="tabular font-semibold">{level}%</span>
            </span>
          ))}
        </span>
      )}
      <LastReading view={view} />
    </article>
  )
}

function LastReading({ view: { detected, agoMs } }: { view: DeviceView }) {
  const { t } = useTranslation()
  const readText = () => {
    if (!detected) return t("overview.v2.no_signal", "Sin señal")
    if (agoMs === null) return t("overview.v2.never_read", "sin lecturas todavía")
    const { key, n } = formatAge(agoMs)
    return t("overview.v2.last_reading", { ago: t(`overview.v2.${key}`, { n }) })
  }
  return (
    <span
      data-testid="area-board-device-age"
      className="mt-auto flex items-center gap-1.5 text-xs text-muted-foreground"
    >
      <span
        aria-hidden
        className={cn("size-2 shrink-0 rounded-full", detected ? "bg-leaf" : "bg-muted-foreground")}
      />
      {readText()}
    </span>
  )
}
