/*
 * Draws the sidebar that the desktop layout shows directly and NativeDrawer wraps: a header that
 * toggles the width, the entries, the extensions and a footer. The width and the unfolded sections
 * live in the sidebar store, while the entries, the active tab and the navigation handlers come
 * from the caller. A press on an entry goes either to the store, to fold a section, or to the
 * caller, to navigate.
 */
import { SidebarTagsButton } from "@/automation/tags"
import { NotificationBell } from "@/core/notifications"
import { ThemeSwitchButton, useAnimationsAllowed } from "@/core/preferences"
import { BrandIcon, BrandLogo, cn } from "@/core/ui"
import { MyAppsSidebarSection } from "@/extensions/myApps"
import { useTranslation } from "@/i18n"
import { SurfaceEffect } from "@/scenes/venation"
import { NavSidebarItem } from "./NavSidebarItem"
import type { NavItem } from "./navEntries"
import { useSidebarStore } from "./sidebarStore"
import { UserRow } from "./UserRow"

/**
 * Shared by the navigation components; the route may be left out, so a handler can't count on it.
 */
export type OnNavClick = (tab: string, route?: string) => void

type NavSidebarProps = {
  entries: NavItem[]
  activeTab: string
  onNavClick: OnNavClick
  /**
   * Extensions are opened by their slug and not through onNavClick, so a wrapper that reacts to
   * navigation has to handle both, as NativeDrawer does.
   */
  onNavigateToExtension: (slug: string) => void
  forceExpanded?: boolean
  /**
   * Called when the tags open, so that a drawer around the sidebar can close; on desktop the shell
   * leaves it out.
   */
  onRequestClose?: () => void
}

/**
 * When expanded, a press on an entry with children folds or unfolds its section. When collapsed,
 * children aren't drawn, so the same press navigates to the entry's own tab. The store keeps the
 * unfolded sections meanwhile, and they show again once the sidebar is expanded.
 */
export function NavSidebar(props: NavSidebarProps) {
  const { entries, activeTab, onNavClick } = props
  const { t } = useTranslation()
  const sidebar = useSidebarStore()
  // A given forceExpanded wins, even false; the stored state counts just when it's left out. The
  // result also picks the width: with a root size of 16px, 13.75rem is the 220px minimum and
  // 4.75rem the 76px one, and larger text widens the sidebar in both states.
  const expanded = props.forceExpanded ?? sidebar.expanded
  // Governs both the width transition and the surface effect, so without animations the sidebar
  // jumps to its new width.
  const animated = useAnimationsAllowed()

  return (
    <nav
      aria-label={t("nav.navigation", "Navegación")}
      data-testid="desktop-sidebar"
      className={cn(
        "relative isolate flex h-full shrink-0 flex-col overflow-hidden border-r bg-card",
        expanded
          ? "w-[clamp(220px,13.75rem,40vw)] max-md:w-[clamp(220px,13.75rem,80vw)]"
          : "w-[max(76px,4.75rem)]",
        animated && "transition-[width] duration-200 ease-calm",
      )}
    >
      {animated && <SurfaceEffect effect="venation" collapsed={!expanded} />}
      <SidebarHeader expanded={expanded} onToggle={sidebar.toggle} />
      <div className="relative z-2 min-h-0 flex-1 space-y-1 overflow-x-hidden overflow-y-auto px-3 scrollbar-none">
        {entries.map((item, index) =>
          item === "separator" ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: rules have no identity and hold no state.
            <hr key={index} className="mx-2 my-2.5" />
          ) : (
            <div key={item.id}>
              <NavSidebarItem
                item={item}
                active={item.tab === activeTab}
                expanded={expanded}
                onClick={() =>
                  item.children && expanded
                    ? sidebar.toggleSection(item.id)
                    : onNavClick(item.tab, item.route)
                }
              />
              {expanded &&
                sidebar.expandedSections[item.id] &&
                item.children?.map((child) => (
                  <button
                    key={child.id}
                    type="button"
                    data-testid={`desktop-nav-${child.id}`}
                    onClick={() => onNavClick(child.tab, child.route)}
                    className={cn(
                      "block min-h-11 w-full truncate pr-3 pl-14 text-left text-sm",
                      child.tab === activeTab ? "text-accent-foreground" : "text-muted-foreground",
                    )}
                  >
                    {child.labelKey}
                  </button>
                ))}
            </div>
          ),
        )}
        <MyAppsSidebarSection onNavigate={props.onNavigateToExtension} expanded={expanded} />
      </div>
      <footer className="relative z-2 space-y-3 border-t p-3">
        <div
          data-testid="sidebar-notifications"
          className="flex flex-wrap items-center justify-center gap-1"
        >
          <ThemeSwitchButton />
          <NotificationBell />
          <SidebarTagsButton onOpen={props.onRequestClose} />
        </div>
        <UserRow expanded={expanded} />
      </footer>
    </nav>
  )
}

/**
 * The logo or the icon is itself the button that toggles the width. Its label names what a press
 * will do, not the present state, so the two labels must stay with their own branches.
 */
function SidebarHeader({ expanded, onToggle }: { expanded: boolean; onToggle: () => void }) {
  const { t } = useTranslation()
  return (
    <div
      className={cn(
        "relative z-2 flex shrink-0 items-center justify-center",
        expanded ? "h-24" : "h-20",
      )}
    >
      {expanded ? (
        <button
          type="button"
          aria-label={t("nav.sidebar_close", "Cerrar menú lateral")}
          onClick={onToggle}
          className="flex h-[70%] w-[70%] items-center justify-center rounded-md"
        >
          <BrandLogo className="max-h-full" />
        </button>
      ) : (
        <button
          type="button"
          aria-label={t("nav.sidebar_open", "Abrir menú lateral")}
          onClick={onToggle}
          className="flex size-12 items-center justify-center rounded-full"
        >
          <BrandIcon size={38} />
        </button>
      )}
    </div>
  )
}
