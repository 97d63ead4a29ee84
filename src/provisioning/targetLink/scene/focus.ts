/*
 * Keeps the keyboard's place on a usable control while the scene hides and disables its parts.
 * trackFocus notes the last control focused within a shell, and repairFocus falls back on that
 * note when the browser has already dropped the focus. The function trackFocus returns must be
 * called to take its listeners off again.
 */
import { part } from "./elements"

const lastFocused = new WeakMap<HTMLElement, HTMLElement>()

const focusedIn = (shell: HTMLElement) =>
  (shell.getRootNode() as ShadowRoot).activeElement as HTMLElement | null

export function trackFocus(shell: HTMLElement): () => void {
  const follow = (event: FocusEvent) => {
    // Outside the shadow root the event's target is the host, so the real control is read from the
    // composed path.
    const target = event.composedPath()[0]
    if (target instanceof HTMLElement && shell.contains(target)) lastFocused.set(shell, target)
    else lastFocused.delete(shell)
  }
  document.addEventListener("focusin", follow)
  // The document doesn't hear of moves within the shadow root.
  shell.addEventListener("focusin", follow)
  return () => {
    document.removeEventListener("focusin", follow)
    shell.removeEventListener("focusin", follow)
    lastFocused.delete(shell)
  }
}

function isUsable(control: HTMLElement): boolean {
  if (control.matches(":disabled, [aria-disabled=true]")) return false
  if (control.closest("[hidden], [inert], [aria-hidden=true]")) return false
  // Neither an ancestor's opacity nor its display: none shows in the control's own computed style,
  // so each ancestor is asked.
  for (let at: HTMLElement | null = control; at; at = at.parentElement) {
    const { display, visibility, opacity } = getComputedStyle(at)
    if (display === "none" || visibility !== "visible" || opacity === "0") return false
  }
  return [...control.getClientRects()].some(({ width, height }) => width > 0 && height > 0)
}

function candidates(shell: HTMLElement): HTMLElement[] {
  const targets = (selector: string) => [...shell.querySelectorAll<HTMLElement>(selector)]
  const identification = shell.classList.contains("identification")
    ? [...targets("[data-intent=code]"), ...targets("[data-intent=qr]")]
    : []
  // The title comes last: its tabindex of -1 lets it take the focus when no control can.
  return [...identification, ...targets("button, input, select, textarea"), part(shell, "title")]
}

/** Moves the keyboard's place on when the control that held it can no longer be used. */
export function repairFocus(shell: HTMLElement) {
  const focused = focusedIn(shell)
  // Focus on another element of the page is left alone; only a focus lost to the body may be
  // claimed back.
  if (!focused && document.activeElement !== document.body) return
  const control = focused ?? lastFocused.get(shell)
  if (!control || !shell.contains(control) || isUsable(control)) return
  focused?.blur()
  lastFocused.delete(shell)
  candidates(shell).find(isUsable)?.focus({ preventScroll: true })
}
