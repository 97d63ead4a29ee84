type PressOutside = CustomEvent<{ originalEvent: PointerEvent }>

/**
 * A menu closes as soon as a finger comes down beside it. Lifting that finger would press what lies
 * there by then: perhaps the switch of a lamp.
 */
export function endTap({ detail: { originalEvent } }: PressOutside): void {
  if (originalEvent.pointerType === "mouse") return
  const lift = (event: Event) => event.preventDefault()
  originalEvent.target?.addEventListener("touchend", lift, { once: true })
}
