type PressOutside = CustomEvent<{ originalEvent: PointerEvent }>

/**
 * A menu closes as soon as a finger comes down beside it. Lifting that finger would press what lies
 * there by then: perhaps the switch of a lamp.
 */
export function endTap({ detail: { originalEvent } }: PressOutside): void {
  if (originalEvent.pointerType === "mouse") return
  const tap = new AbortController()
  const lift = (event: Event) => {
    if (event.cancelable) event.preventDefault()
  }
  originalEvent.target?.addEventListener("touchend", lift, { once: true, signal: tap.signal })
  // The system may have taken the finger away before it was lifted: the next tap is a new one.
  window.addEventListener("pointerdown", () => tap.abort(), { once: true, capture: true })
}
