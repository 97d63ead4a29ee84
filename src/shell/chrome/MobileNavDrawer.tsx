/*
 * Draws the button that opens the mobile navigation and, while it's open, a backdrop and a panel
 * with the entries, the notifications and the user row. The caller owns whether the drawer is
 * open; this code keeps just which sections are unfolded. A press either unfolds a section or
 * navigates and closes the drawer. Panel exists only while the drawer is open and handles the
 * focus.
 */
import { useState } from "react"
import { NotificationBell } from "@/core/notifications"
import { BrandIcon, BrandLogo, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { NavGlyph } from "./NavGlyph"
import type { OnNavClick } from "./NavSidebar"
import type { NavEntry, NavItem } from "./navEntries"
import { UserRow } from "./UserRow"
import { useDrawerFocus } from "./useDrawerFocus"

type MobileNavDrawerProps = {
  isOpen: boolean
  onOpen: () => void
  onClose: () => void
  /**
   * Drawn in this order; the string "separator" stands for a rule between groups.
   */
  entries: NavItem[]
  activeTab: string
  onNavClick: OnNavClick
}

export function MobileNavDrawer(props: MobileNavDrawerProps) {
  const { t } = useTranslation()
  // Held here and not in Panel, which is unmounted on closing, so the unfolded sections are still
  // unfolded when the drawer opens again. An id that isn't in the record counts as folded.
  const [openSections, setOpenSections] = useState<Record<string, boolean>>({})

  const press = (entry: NavEntry) => {
    // An entry with children doesn't navigate from this drawer; its tab just decides whether it's
    // marked as active. Returning early also keeps the drawer open, so that a child can be chosen.
    if (entry.children) {
      // The first press turns a missing value into true, the next one turns that into false. Other
      // sections keep their state, so several can be unfolded at once.
      setOpenSections((open) => ({ ...open, [entry.id]: !open[entry.id] }))
      return
    }
    props.onNavClick(entry.tab, entry.route)
    props.onClose()
  }

  // Stays behind the open drawer, which gives it the focus back.
  const tab = (
    <button
      type="button"
      inert={props.isOpen}
      data-testid="sidebar-leaf-btn"
      aria-label={t("nav.open_navigation", "Abrir navegación")}
      onClick={props.onOpen}
      className="fixed top-[calc(env(safe-area-inset-top)+4px)] right-0 z-navigation flex size-12 items-center justify-center rounded-l-lg"
    >
      <BrandIcon size={34} />
    </button>
  )
  // The button comes first in both returns, so React keeps the same element and the focus can go
  // back to it.
  if (!props.isOpen) return <>{tab}</>

  return (
    <>
      {tab}
      <div
        aria-hidden="true"
        data-testid="sidebar-backdrop"
        onClick={props.onClose}
        className="fixed inset-0 z-drawer"
      />
      <Panel onClose={props.onClose}>
        <BrandLogo className="mx-auto my-4 w-36" />
        <div className="min-h-0 flex-1 space-y-1 overflow-y-auto">
          {props.entries.map((item, index) =>
            item === "separator" ? (
              // biome-ignore lint/suspicious/noArrayIndexKey: rules have no identity and hold no state.
              <hr key={index} className="mx-2 my-2" />
            ) : (
              <div key={item.id}>
                <DrawerEntry
                  entry={item}
                  active={item.tab === props.activeTab}
                  open={openSections[item.id]}
                  onClick={() => press(item)}
                />
                {openSections[item.id] &&
                  item.children?.map((child) => (
                    <DrawerEntry
                      key={child.id}
                      entry={child}
                      active={child.tab === props.activeTab}
                      onClick={() => press(child)}
                      className="pl-10"
                    />
                  ))}
              </div>
            ),
          )}
        </div>
        <footer className="space-y-3 border-t pt-3">
          <div data-testid="sidebar-notifications" className="flex justify-center">
            <NotificationBell />
          </div>
          <UserRow />
        </footer>
      </Panel>
    </>
  )
}

/**
 * Mounted when the drawer opens and unmounted when it closes, which is why it can tell the hook
 * that it's open without asking.
 */
function Panel({ onClose, children }: { onClose: () => void; children: React.ReactNode }) {
  const { t } = useTranslation()
  const focus = useDrawerFocus(true, onClose)
  return (
    <nav
      {...focus}
      aria-label={t("nav.navigation", "Navegación")}
      data-testid="right-sidebar"
      className="fixed inset-y-0 right-0 z-drawer flex w-[65%] max-w-[280px] flex-col border-l bg-card px-3 pt-[env(safe-area-inset-top)] pb-[max(0.75rem,env(safe-area-inset-bottom))] shadow-lg outline-none sheet-right-motion"
    >
      {children}
    </nav>
  )
}

type DrawerEntryProps = {
  entry: NavEntry
  active: boolean
  /**
   * Not passed for children, and undefined for a section that was never unfolded.
   */
  open?: boolean
  onClick: () => void
  className?: string
}

/**
 * Draws parents and children alike. Just an entry with children gets aria-expanded and the arrow;
 * Boolean turns an undefined open into false there, so that a section never touched is still
 * announced as collapsed.
 */
function DrawerEntry({ entry, active, open, onClick, className }: DrawerEntryProps) {
  return (
    <button
      type="button"
      data-testid={`mobile-nav-${entry.id}`}
      aria-current={active ? "page" : undefined}
      aria-expanded={entry.children ? Boolean(open) : undefined}
      onClick={onClick}
      className={cn(
        "flex min-h-12 w-full items-center gap-3 rounded-md px-3 text-left text-sm font-medium",
        active ? "bg-accent text-accent-foreground" : "text-foreground active:bg-muted",
        className,
      )}
    >
      <NavGlyph id={entry.glyphId} size={22} className="shrink-0" />
      <span className="min-w-0 leading-tight break-words">{entry.labelKey}</span>
      {entry.children && (
        <span className={cn("ml-auto text-xs transition-transform", open && "rotate-90")}>▶</span>
      )}
    </button>
  )
}
