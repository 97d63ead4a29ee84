/*
 * Renders a row of buttons for choosing the view, with a coloured highlight that slides to the
 * current one. A press only calls the store; the new activeView comes back from there, and
 * useHighlight then measures the matching button. Badge numbers are the lengths of the store's
 * lists, so they need no state of their own.
 */
import { Heart, ListChecks, type LucideIcon, Package, Store } from "lucide-react"
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { SHOPS_VIEWS, type ShopsView } from "./model/views"
import { useShopsGearStore } from "./shopsStore"

/**
 * The Record type makes the compiler demand an entry for each view. Shops has no badge colour
 * because its count is fixed at 0, which hides the badge.
 */
const LOOKS: Record<ShopsView, { Icon: LucideIcon; badge: string }> = {
  shops: { Icon: Store, badge: "" },
  gear: { Icon: Package, badge: "bg-emerald-700" },
  wishlist: { Icon: Heart, badge: "bg-rose-700" },
  compra: { Icon: ListChecks, badge: "bg-amber-800" },
}

export function ShopsViewSwitcher({ trailing }: { trailing: ReactNode }) {
  const { t } = useTranslation()
  const { activeView, setActiveView, equipment, wishlist, shoppingList } = useShopsGearStore()
  const { control, highlight } = useHighlight(activeView)
  const counts: Record<ShopsView, number> = {
    shops: 0,
    gear: equipment.length,
    wishlist: wishlist.length,
    compra: shoppingList.length,
  }
  return (
    <div className="flex items-center gap-3 p-3">
      <div
        ref={control}
        data-testid="segmented-control"
        className="relative flex flex-1 rounded-lg bg-muted p-1"
      >
        <div
          aria-hidden="true"
          style={highlight}
          className="absolute inset-y-1 rounded-md bg-accent shadow-xs transition-[left,width] duration-350 ease-[cubic-bezier(0.25,1,0.5,1)]"
        />
        {SHOPS_VIEWS.map((view) => {
          const { Icon, badge } = LOOKS[view]
          const label = t(`shops.view_${view}`)
          return (
            <button
              key={view}
              type="button"
              data-testid={`seg-btn-${view}`}
              data-view={view}
              aria-pressed={view === activeView}
              title={label}
              onClick={() => setActiveView(view)}
              className={cn(
                "relative flex min-h-11 flex-1 flex-wrap content-center items-center justify-center gap-x-1.5",
                view === activeView ? "text-accent-foreground" : "text-muted-foreground",
              )}
            >
              <Icon aria-hidden="true" className="size-[18px]" />
              <span className="sr-only">{label}</span>
              {counts[view] > 0 && (
                <span
                  data-testid={`${view}-badge`}
                  className={cn(
                    "tabular min-w-5 rounded-full px-1.5 text-center text-xs leading-5 font-medium text-white",
                    badge,
                  )}
                >
                  {counts[view]}
                </span>
              )}
            </button>
          )
        })}
      </div>
      {trailing}
    </div>
  )
}

/** Where the current button lies. */
function useHighlight(view: ShopsView) {
  const control = useRef<HTMLDivElement>(null)
  // No width until the first measurement, which the layout effect makes before the browser paints.
  const [highlight, setHighlight] = useState({ left: 0, width: 0 })
  // Lets the observer, which is set up once, reach the newest closure. A function captured at
  // mount would go on looking for the first view's button.
  const measure = useRef(() => {})
  measure.current = () => {
    const button = control.current?.querySelector<HTMLElement>(`[data-view=${view}]`)
    // Both numbers are relative to the control, as it is positioned, and so fit the absolutely
    // placed highlight. In a control 400 wide with 4 of padding, four equal buttons are 98 wide
    // and the second has left 102.
    if (button) setHighlight({ left: button.offsetLeft, width: button.offsetWidth })
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: another view is another button.
  useLayoutEffect(() => measure.current(), [view])
  useEffect(() => {
    // The divider beside it resizes the control without resizing the window.
    const observer = new ResizeObserver(() => measure.current())
    observer.observe(control.current!)
    return () => observer.disconnect()
  }, [])
  return { control, highlight }
}
