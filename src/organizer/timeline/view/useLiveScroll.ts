import { type RefObject, useEffect } from "react"

const MINUTE_MS = 60_000

/** The timeline passes by as fast as time does. */
export function useLiveScroll(
  scroller: RefObject<HTMLElement | null>,
  pxPerMin: number,
  enabled: boolean,
): void {
  useEffect(() => {
    if (!enabled || window.matchMedia("(prefers-reduced-motion: reduce)").matches) return
    const msPerPx = MINUTE_MS / pxPerMin
    let shownAt = Date.now()
    // A page in the background is late: it then catches up with all that it missed.
    const timer = setInterval(() => {
      const px = Math.floor((Date.now() - shownAt) / msPerPx)
      shownAt += px * msPerPx
      if (px <= 0) return
      scroller.current?.scrollBy(0, px)
      // An unseen page hears of no scrolling, and at midnight would return to the hours it last knew.
      scroller.current?.dispatchEvent(new Event("scroll"))
    }, msPerPx)
    return () => clearInterval(timer)
  }, [scroller, pxPerMin, enabled])
}
