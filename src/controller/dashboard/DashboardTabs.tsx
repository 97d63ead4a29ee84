/*
 * Renders the dashboard's tab strip as an ARIA tablist, with an info popover beside it. The strip
 * holds no state: `current` says which tab is selected, and a click only asks the parent for
 * another through `onRequest`. Arrow keys move the focus without selecting, so a tab is requested
 * only by a click, which browsers also fire for Enter or Space on a focused button. The exported
 * id helpers tie each tab to its panel.
 */
import { Fan, LayoutGrid, Lightbulb, type LucideIcon, Plug, Settings } from "lucide-react"
import type { KeyboardEvent } from "react"
import { type DashboardTabId, infoSections } from "@/controller/panel"
import { cn, InfoPopover } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DASHBOARD_TABS } from "./model/tabs"

/**
 * CO₂ is left out because its tab is drawn as text. The `Record` type makes a newly added tab id
 * fail to compile until it has an icon here.
 */
const ICONS: Record<Exclude<DashboardTabId, "co2">, LucideIcon> = {
  overview: LayoutGrid,
  light: Lightbulb,
  fan: Fan,
  exits: Plug,
  general: Settings,
}

export const tabElementId = (id: DashboardTabId) => `velkor-fan-32a-tab-${id}`
/**
 * A panel must take its id from here, since the `aria-controls` of its tab points to it.
 */
export const panelElementId = (id: DashboardTabId) => `velkor-fan-32a-panel-${id}`

interface DashboardTabsProps {
  current: DashboardTabId
  onRequest(tab: DashboardTabId): void
  isCo2Available: boolean
  isMobile: boolean
}

export function DashboardTabs(props: DashboardTabsProps) {
  const { current, onRequest, isCo2Available, isMobile } = props
  const { t } = useTranslation()
  return (
    <div className="flex items-center gap-2">
      <div
        role="tablist"
        aria-label={t("velkor_fan.tabs_aria_label", "Dashboard tabs")}
        onKeyDown={moveFocus}
        className="flex flex-1 gap-1 rounded-2xl border bg-card p-1"
      >
        {DASHBOARD_TABS.map(({ id, label, firmwareIcon }) => {
          const isCurrent = id === current
          // A blocked tab gets `aria-disabled` rather than `disabled`, so it can still take focus
          // and show its title; the click handler therefore has to refuse the request itself.
          const isBlocked = id === "co2" && !isCo2Available
          const name = t(label)
          const Icon = id === "co2" ? undefined : ICONS[id]
          return (
            <button
              key={id}
              type="button"
              role="tab"
              id={tabElementId(id)}
              data-testid={tabElementId(id)}
              aria-selected={isCurrent}
              aria-controls={panelElementId(id)}
              aria-disabled={isBlocked || undefined}
              tabIndex={isCurrent ? 0 : -1}
              aria-label={name}
              title={
                isBlocked
                  ? t("velkor_fan.co2_sensor_not_connected", "CO₂ sensor not connected")
                  : name
              }
              onClick={() => !isBlocked && onRequest(id)}
              className={cn(
                "flex h-11 min-w-0 flex-1 items-center justify-center gap-2 rounded-xl text-sm font-medium",
                "transition-colors duration-150 ease-calm",
                isCurrent
                  ? "bg-accent text-accent-foreground"
                  : "text-muted-foreground hover:text-foreground",
                isBlocked && "cursor-not-allowed opacity-35 grayscale",
              )}
            >
              {isMobile && firmwareIcon ? (
                <img
                  src={firmwareIcon.image}
                  alt=""
                  className="w-[1.6875rem] max-w-full"
                  data-icon-id={firmwareIcon.id}
                />
              ) : Icon ? (
                <Icon aria-hidden="true" className="size-5 max-w-full shrink-0" />
              ) : (
                <span aria-hidden="true" className="text-sm font-bold">
                  CO₂
                </span>
              )}
              {!isMobile && id !== "co2" && <span className="truncate max-lg:hidden">{name}</span>}
            </button>
          )
        })}
      </div>
      <InfoPopover
        title={t("velkor_fan.info.dashboard_title", "CO₂ Fan")}
        sections={infoSections("dashboard", ["what_it_is", "what_it_does", "how_to_use"])}
      />
    </div>
  )
}

/**
 * Only the current tab is in the Tab order, so without these arrow keys the keyboard couldn't
 * reach the others.
 */
function moveFocus(event: KeyboardEvent<HTMLDivElement>) {
  const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key]
  if (!step) return
  const tabs = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="tab"]')]
  const focused = tabs.indexOf(document.activeElement as HTMLElement)
  // Wraps at both ends: with six tabs, right from index 5 gives 6 % 6 = 0, and left from index 0
  // gives -1, which `at` reads as the last tab.
  tabs.at((focused + step) % tabs.length)?.focus()
}
