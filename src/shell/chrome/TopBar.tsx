import { useQuery } from "@tanstack/react-query"
import { type ReactNode, useMemo } from "react"
import { AiAvatarButton, TOPBAR_AVATAR_SIZE } from "@/assistant/chat/drawer"
import { type FeatureFlags, features } from "@/core/config"
import { deviceListQuery } from "@/core/deviceApi"
import { useAnimationsAllowed } from "@/core/preferences"
import { readOf } from "@/core/reads"
import { cn, useIsDarkMode } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { pickParadeContext, readSilhouetteColor, SilhouetteParade } from "@/scenes/parade"
import { NavGlyph } from "./NavGlyph"

type TopBarProps = {
  activeTab: string
  flags?: FeatureFlags
  /** Stands before the glyph, such as the phone's menu button. */
  start?: ReactNode
}

export function TopBar({ activeTab, flags = features, start }: TopBarProps) {
  const animated = useAnimationsAllowed()
  return (
    <header
      data-testid="desktop-topbar"
      className="relative flex h-14 shrink-0 items-center gap-1 border-b bg-card px-4 shadow-xs"
    >
      {animated && <SilhouetteStrip activeTab={activeTab} />}
      {start}
      <div data-testid="topbar-title" className="relative text-foreground">
        <NavGlyph id={activeTab} />
      </div>
      <DevicePresence />
      {flags.aiChat && (
        // In a narrow browser window the navigation's own button hangs over this end.
        <div className={cn("relative ml-auto", !start && "max-lg:mr-9")}>
          <AiAvatarButton size={TOPBAR_AVATAR_SIZE} animated={animated} />
        </div>
      )}
    </header>
  )
}

function SilhouetteStrip({ activeTab }: { activeTab: string }) {
  const dark = useIsDarkMode()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the theme decides what the style says.
  const color = useMemo(readSilhouetteColor, [dark])
  return (
    <div className="pointer-events-none absolute inset-0 overflow-hidden">
      <SilhouetteParade
        stageWidthPercent={60}
        spawnInterval={[25, 50]}
        maxEntities={3}
        initialDelay={2}
        respectReducedMotion
        silhouetteColor={color}
        context={pickParadeContext(activeTab)}
      />
    </div>
  )
}

function DevicePresence() {
  const { t } = useTranslation()
  const devices = readOf(useQuery(deviceListQuery))
  if (devices.kind !== "known" || devices.outdated) return null
  return (
    <span role="status" data-testid="topbar-status" className="sr-only">
      {t("status.active", "Sistema activo")}
    </span>
  )
}
