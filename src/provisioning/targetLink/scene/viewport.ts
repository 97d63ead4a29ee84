/*
 * Fits the product frame to the visible height and marks the shell while an on-screen keyboard
 * seems open. There is no direct sign of the keyboard, so it is inferred from a focused text field
 * together with a clear loss of height. `stop` takes off all the listeners set at the start.
 */
import { part } from "./elements"

/**
 * With 700px as the largest height the limit is 560px: 420px while typing counts as a keyboard,
 * 600px does not.
 */
const KEYBOARD_SHARE = 0.8

/** Keeps the frame as high as what can be seen, and notices the on-screen keyboard. */
export function watchViewport(container: HTMLElement, shell: HTMLElement, onChange: () => void) {
  const root = shell.getRootNode() as ShadowRoot
  let largest = 0
  let wasOpen = false

  function measure() {
    const visible = (window.visualViewport?.height ?? window.innerHeight) - topOf(container)
    const own = container.clientHeight
    const available = Math.max(0, own > 0 ? Math.min(own, visible) : visible)
    const typing = root.activeElement?.matches("input, textarea") ?? false
    // While typing, the reference may only grow, or the keyboard's own shrinking would become the
    // new normal.
    if (!typing || available > largest) largest = available
    part(shell, "product-frame").style.height = `${available}px`
    const isOpen = typing && available < largest * KEYBOARD_SHARE
    shell.classList.toggle("keyboard-open", isOpen)
    onChange()
    // The browser brought the field into sight before the keyboard took its part of the screen.
    if (isOpen && !wasOpen) root.activeElement?.scrollIntoView({ block: "center" })
    wasOpen = isOpen
  }
  function turned() {
    // The height from before the turn says nothing about the new orientation.
    largest = 0
    measure()
  }

  const observer = typeof ResizeObserver === "undefined" ? null : new ResizeObserver(measure)
  observer?.observe(container)
  window.addEventListener("resize", measure)
  window.addEventListener("orientationchange", turned)
  window.visualViewport?.addEventListener("resize", measure)
  return {
    measure,
    stop() {
      observer?.disconnect()
      window.removeEventListener("resize", measure)
      window.removeEventListener("orientationchange", turned)
      window.visualViewport?.removeEventListener("resize", measure)
    },
  }
}

const topOf = (element: HTMLElement) => Math.max(0, element.getBoundingClientRect().top)
