/**
 * A control that is disabled while its change is saved drops the focus, and whoever works with the
 * keyboard or a screen reader starts again from the top of the page. This gives it back afterwards.
 */
export function keepFocusWhileSaving(): () => void {
  let focused: HTMLElement | null = null
  let lost: HTMLElement | null = null

  const remember = ({ target }: FocusEvent) => {
    // A field would open the phone's keyboard again.
    focused = target instanceof HTMLElement && target.matches("button, select") ? target : null
    lost = null
  }
  const forget = () => {
    focused = null
    lost = null
  }
  const observer = new MutationObserver(() => {
    if (focused?.matches(":disabled")) lost = focused
    if (!lost?.isConnected || lost.matches(":disabled")) return
    const hasMoved = document.activeElement !== null && document.activeElement !== document.body
    if (!hasMoved) lost.focus({ preventScroll: true })
    lost = null
  })
  document.addEventListener("focusin", remember)
  document.addEventListener("pointerdown", forget, true)
  observer.observe(document.documentElement, { subtree: true, attributeFilter: ["disabled"] })
  return () => {
    document.removeEventListener("focusin", remember)
    document.removeEventListener("pointerdown", forget, true)
    observer.disconnect()
  }
}
