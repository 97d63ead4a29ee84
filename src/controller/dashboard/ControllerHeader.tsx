/*
 * Renders the top strip of a device dashboard: the model name, a wifi gauge, the connection state
 * and a pair of arrows that show saving. Whether the device counts as connected and how many bars
 * its signal earns are worked out apart from each other, so a connected device can show no lit
 * bars. On mobile the state is told by the gauge's colour, plus a word when offline. Wider layouts
 * use a separate pill for it and add the dBm figure when there is a reading.
 */
import { ArrowDown, ArrowUp } from "lucide-react"
import type { ControllerVariant } from "@/controller/commands"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { controllerModelLabel, wifiBarsFromRssi } from "./model/header"

interface ControllerHeaderProps {
  wifiRssi: unknown
  isConnected?: boolean
  saveStatus: "saving" | "idle"
  variant: ControllerVariant | undefined
  dashboardId: string | undefined
  isMobile: boolean
}

export function ControllerHeader(props: ControllerHeaderProps) {
  const { wifiRssi, saveStatus, variant, dashboardId, isMobile } = props
  const { t } = useTranslation()
  // Tests for null and undefined rather than truthiness, so a reading of 0 still counts as one.
  const hasRssi = wifiRssi !== null && wifiRssi !== undefined
  // An explicit `false` has to win over a reading that is still there, hence `??` and not `||`.
  const isConnected = props.isConnected ?? hasRssi
  const bars = wifiBarsFromRssi(wifiRssi)
  const connection = isConnected
    ? t("velkor_fan.online", "Online")
    : t("velkor_fan.offline", "Offline")
  const saving = saveStatus === "saving"
  return (
    <div
      data-testid="velkor-device-header"
      className="flex min-h-10 flex-wrap items-center gap-x-3"
    >
      <h2 className="max-w-full grow truncate text-sm font-semibold">
        {controllerModelLabel(variant, dashboardId)}
      </h2>
      <span
        role="img"
        aria-label={connection}
        title={connection}
        data-bars={bars}
        data-connected={isConnected}
        className={cn(
          "flex items-center gap-1.5",
          isMobile && (isConnected ? "text-leaf" : "text-danger"),
        )}
      >
        <WifiBars count={bars} />
        {isMobile && !isConnected && <span className="text-xs font-semibold">{connection}</span>}
        {hasRssi && !isMobile && (
          <span className="tabular text-xs text-muted-foreground">{String(wifiRssi)} dBm</span>
        )}
      </span>
      {!isMobile && (
        <span
          className={cn(
            "flex items-center gap-1.5 rounded-full px-2.5 py-1 text-xs font-semibold",
            isConnected ? "bg-accent text-accent-foreground" : "bg-danger/10 text-danger",
          )}
        >
          <span
            aria-hidden="true"
            className={cn("size-2 rounded-full bg-current", isConnected && "animate-pulse")}
          />
          {connection}
        </span>
      )}
      <span
        aria-hidden="true"
        data-save-status={saveStatus}
        className={cn("flex", saving ? "text-warn" : "text-muted-foreground")}
      >
        <ArrowUp className={cn("size-4", saving && "animate-bounce")} />
        <ArrowDown className="-ml-1 size-4" />
      </span>
    </div>
  )
}

/**
 * Draws four bars of rising height; those from index `count` on stay at quarter opacity. SVG's y
 * axis points down, so each bar starts at 14 minus its height to stand on the bottom edge: the bar
 * of height 5 starts at y 9, the one of height 14 at 0.
 */
function WifiBars({ count }: { count: number }) {
  return (
    <svg viewBox="0 0 18 14" aria-hidden="true" className="h-3.5 w-4.5" fill="currentColor">
      {[5, 8, 11, 14].map((height, index) => (
        <rect
          key={height}
          x={4 * index + 1}
          y={14 - height}
          width={2.5}
          height={height}
          rx={1}
          opacity={index < count ? 1 : 0.25}
        />
      ))}
    </svg>
  )
}
