import { useEffect, useRef } from "react"

/** Sent to the window for each press of the phone's back button; who handles it cancels it. */
export const BACK_EVENT = "ombrix:back"

const OPEN_LAYERS = ["dialog", "alertdialog", "menu", "listbox"]
  .map((role) => `[role=${role}][data-state=open]`)
  .concat("[data-testid=native-drawer]:not([inert])")
  .join()

/** Dialogs, menus and the drawer close before the screen under them hears of the button. */
export function closeLayersOnBack(): void {
  window.addEventListener(BACK_EVENT, (event) => {
    const top = [...document.querySelectorAll(OPEN_LAYERS)].at(-1)
    if (!top) return
    event.preventDefault()
    top.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }))
  })
}

/** For a screen that covers another one at the same address. */
export function useBackButton(active: boolean, onBack: () => void): void {
  const latest = useRef(onBack)
  latest.current = onBack
  useEffect(() => {
    if (!active) return
    const handle = (event: Event) => {
      if (event.defaultPrevented) return
      event.preventDefault()
      latest.current()
    }
    window.addEventListener(BACK_EVENT, handle)
    return () => window.removeEventListener(BACK_EVENT, handle)
  }, [active])
}
