const EVENTS = ["pointerdown", "mousedown", "mouseover", "mouseout", "mousemove"] as const

/**
 * On a touch screen a notice hears only the finished tap. The mouse that a browser makes up for a
 * finger never leaves again: it would hold all notices on the screen for good.
 */
export function onlyTapNotices(): () => void {
  const listening = new AbortController()
  for (const type of EVENTS) {
    window.addEventListener(type, keepFromNotices, { capture: true, signal: listening.signal })
  }
  return () => listening.abort()
}

function keepFromNotices(event: MouseEvent): void {
  const isAtNotice = [event.target, event.relatedTarget].some(
    (part) => part instanceof Element && part.closest("[data-sonner-toaster]"),
  )
  if (!isAtNotice || !window.matchMedia("(pointer: coarse)").matches) return
  event.stopPropagation()
  // The focus stays where it is: a field that loses it saves what was typed so far.
  if (event.type === "mousedown") event.preventDefault()
}
