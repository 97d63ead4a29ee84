import { useEffect, useRef } from "react"

/** Sent to the window for each press of the phone's back button; who handles it cancels it. */
export const BACK_EVENT = "ombrix:back"

const OPEN_LAYERS = ["dialog", "alertdialog", "menu", "listbox"]
  .map((role) => `[role=${role}][data-state=open]`)
  .concat("[data-testid=native-drawer]:not([inert])")
  .join()

/** What is being typed is taken over when its field is left, and would be lost with its screen. */
export function leaveField(): void {
  const field = document.activeElement
  if (field instanceof HTMLElement && field.matches("input, textarea, [contenteditable]")) {
    field.blur()
  }
}

/** Dialogs, menus and the drawer close before the screen under them hears of the button. */
export function closeLayersOnBack(): void {
  window.addEventListener(BACK_EVENT, (event) => {
    leaveField()
    const top = [...document.querySelectorAll(OPEN_LAYERS)].at(-1)
    if (!top) return
    event.preventDefault()
    // A field that was just left still takes this key for itself until it is drawn anew. Whoever
    // closes prevents the key's default, which tells the layers below to stay.
    const key = new KeyboardEvent("keydown", { key: "Escape", bubbles: true, cancelable: true })
    setTimeout(() => top.dispatchEvent(key))
  })
}

/** The screens that cover others, the uppermost last. */
const covering: object[] = []

/** For a screen or panel that covers another one at the same address; the last one opened hears. */
export function useBackButton(active: boolean, onBack: () => void): void {
  const latest = useRef(onBack)
  latest.current = onBack
  useEffect(() => {
    if (!active) return
    covering.push(latest)
    const handle = (event: Event) => {
      if (event.defaultPrevented || covering.at(-1) !== latest) return
      event.preventDefault()
      latest.current()
    }
    window.addEventListener(BACK_EVENT, handle)
    return () => {
      covering.splice(covering.indexOf(latest), 1)
      window.removeEventListener(BACK_EVENT, handle)
    }
  }, [active])
}
