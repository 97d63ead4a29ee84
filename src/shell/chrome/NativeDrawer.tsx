/*
 * Slides the full sidebar in from the left edge in the native layout. The panel is moved off the
 * screen and made inert when closed, where MobileNavDrawer removes its own. Choosing a tab or an
 * extension closes the drawer before the caller's handler runs.
 */
import type { ComponentProps } from "react"
import { cn } from "@/core/ui"
import { NavSidebar } from "./NavSidebar"
import { useDrawerFocus } from "./useDrawerFocus"

/**
 * The drawer sets the two omitted props itself, so a caller can't pass them.
 */
type NativeDrawerProps = Omit<
  ComponentProps<typeof NavSidebar>,
  "forceExpanded" | "onRequestClose"
> & { open: boolean; onClose: () => void }

export function NativeDrawer({ open, onClose, ...navigation }: NativeDrawerProps) {
  // The hook gets the real flag, because this component is mounted in both states.
  const { ref, ...focus } = useDrawerFocus(open, onClose)
  return (
    <>
      {open && (
        <div
          aria-hidden="true"
          data-testid="native-drawer-backdrop"
          onClick={onClose}
          className="fixed inset-0 z-drawer bg-black/50 fade-motion"
        />
      )}
      {/* Stays mounted when closed: the tags sheet, which closes the drawer, is its child. */}
      <aside
        {...focus}
        ref={ref}
        inert={!open}
        data-testid="native-drawer"
        className={cn(
          "fixed inset-y-0 left-0 z-drawer bg-card pt-(--safe-top) outline-none",
          "transition-transform duration-200 ease-in-out",
          open ? "translate-x-0 shadow-lg" : "-translate-x-full",
        )}
      >
        <NavSidebar
          {...navigation}
          forceExpanded
          onRequestClose={onClose}
          onNavClick={(tab, route) => {
            // This handler stands after the spread, so it replaces the caller's and calls it once
            // the drawer has been told to close.
            onClose()
            navigation.onNavClick(tab, route)
          }}
          onNavigateToExtension={(slug) => {
            onClose()
            navigation.onNavigateToExtension(slug)
          }}
        />
      </aside>
    </>
  )
}
