const EDGE_PX = 56
const PX_PER_FRAME = 0.25

/** Scrolls the timeline while a clip is held at its upper or lower edge; true when it did. */
export function scrollAtEdge(clip: HTMLElement, clientY: number): boolean {
  const scroller = clip.closest("[data-timeline-scroller]")
  if (!scroller) return false
  const { top, bottom } = scroller.getBoundingClientRect()
  const past = Math.max(0, clientY - (bottom - EDGE_PX)) - Math.max(0, top + EDGE_PX - clientY)
  const before = scroller.scrollTop
  scroller.scrollTop += Math.round(past * PX_PER_FRAME)
  return scroller.scrollTop !== before
}
