import { useLayoutEffect } from "react"

/** Where something has opened that isn't a dialog: closing it gives the focus back, if it was inside. */
export function useFocusBack(active: boolean): void {
  // Before what opens takes the focus.
  useLayoutEffect(() => {
    if (!active) return
    const opener = document.activeElement
    return () => {
      // What lies behind takes the focus again only after this change is drawn.
      requestAnimationFrame(() => {
        const focused = document.activeElement
        const isLost = focused === document.body || !!focused?.closest("[inert]")
        if (isLost) giveFocusBack(opener)
      })
    }
  }, [active])
}

/** What had the focus may be gone, such as the row that it deleted: then the screen around it. */
export function giveFocusBack(opener: Element | null) {
  const place = buttonOfMenu(opener) ?? opener
  if (place instanceof HTMLElement && place.isConnected && place !== document.body) {
    return place.focus()
  }
  const screen = [
    ...document.querySelectorAll<HTMLElement>("[role=dialog][data-state=open], main"),
  ].at(-1)
  if (!screen) return
  if (!screen.hasAttribute("tabindex")) {
    screen.tabIndex = -1
    screen.style.outline = "none"
  }
  screen.focus({ preventScroll: true })
}

/** A menu has closed with the item that was chosen in it; the button that opened it stays. */
function buttonOfMenu(item: Element | null): Element | null {
  const buttonId = item?.closest("[role=menu]")?.getAttribute("aria-labelledby")
  return buttonId ? document.getElementById(buttonId) : null
}
