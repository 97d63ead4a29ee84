/*
 * Draws the fixed bar of main tabs in the mobile layout. A tab's id also gives its route, text
 * key, glyph and test id, so these can't drift apart. The shell supplies the active tab and the
 * click handler, and makes the bar inert while the navigation drawer is open.
 */
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { NavGlyph } from "./NavGlyph"
import type { OnNavClick } from "./NavSidebar"

/**
 * A new tab needs a route and a text under its id, and a wider grid: with three columns a fourth
 * would wrap.
 */
const TABS = ["rooms", "devices", "organizer"] as const

type BottomBarProps = { activeTab: string; onNavClick: OnNavClick; inert: boolean }

export function BottomBar({ activeTab, onNavClick, inert }: BottomBarProps) {
  const { t } = useTranslation()
  return (
    <nav
      inert={inert}
      aria-label={t("nav.navigation", "Navegación")}
      className="fixed inset-x-0 bottom-0 z-navigation grid grid-cols-3 gap-2 border-t bg-card px-3 pt-1.5 pb-[max(0.375rem,env(safe-area-inset-bottom))]"
    >
      {TABS.map((tab) => (
        <button
          key={tab}
          type="button"
          data-testid={`nav-${tab}`}
          aria-current={tab === activeTab ? "page" : undefined}
          onClick={() => onNavClick(tab, `/${tab}`)}
          className={cn(
            "flex min-h-14 flex-col items-center justify-center gap-1 rounded-lg border text-[min(0.75rem,3.6vw)] font-medium",
            tab === activeTab
              ? "border-leaf/40 bg-accent text-accent-foreground"
              : "border-transparent text-muted-foreground active:bg-muted",
          )}
        >
          <NavGlyph id={tab} size={20} />
          {t(`nav.${tab}`)}
        </button>
      ))}
    </nav>
  )
}
