import { type RefObject, useEffect, useEffectEvent } from "react"

const GIVE_UP_MS = 350
/** How far down the screen stands what one looks for. */
export const ANCHOR = 0.38

export interface FocusTarget {
  /** Another key starts another scroll. */
  key: string
  /** Null: there is nothing to scroll to. */
  topPx: number | null
  laneIndex: number
  laneCount: number
  onArrive: () => void
}

/** Scrolls smoothly to an item and tells when it is there, also when it already was. */
export function useScrollToFocus(
  scroller: RefObject<HTMLElement | null>,
  focus: FocusTarget | null,
): void {
  const key = focus?.key
  const arrive = useEffectEvent(() => focus?.onArrive())
  const aim = useEffectEvent((element: HTMLElement) => {
    if (!focus || focus.topPx === null) return null
    // The column of times, which is wider where the text is larger.
    const gutter = Number.parseFloat(getComputedStyle(element).scrollPaddingLeft)
    const laneWidth = (element.scrollWidth - gutter) / focus.laneCount
    const left = gutter + focus.laneIndex * laneWidth
    const { scrollLeft, clientWidth, clientHeight } = element
    const isInSight =
      left >= scrollLeft + gutter - 1 && left + laneWidth <= scrollLeft + clientWidth + 1
    return {
      top: Math.max(0, focus.topPx - ANCHOR * clientHeight),
      left: isInSight ? scrollLeft : Math.max(0, left - gutter),
    }
  })

  useEffect(() => {
    if (key === undefined) return
    const element = scroller.current
    const target = element && aim(element)
    if (!element || !target || isAt(element, target, 1)) return arrive()

    const finish = () => {
      stop()
      arrive()
    }
    const onScrollEnd = () => isAt(element, target, 2) && finish()
    const timer = setTimeout(() => {
      element.scrollTo({ ...target, behavior: "instant" })
      finish()
    }, GIVE_UP_MS)
    const stop = () => {
      clearTimeout(timer)
      element.removeEventListener("scrollend", onScrollEnd)
    }
    element.addEventListener("scrollend", onScrollEnd)
    element.scrollTo({ ...target, behavior: "smooth" })
    return () => {
      stop()
      // Ends a smooth scroll that is still on its way.
      element.scrollTo({ top: element.scrollTop, left: element.scrollLeft, behavior: "instant" })
    }
  }, [key, scroller])
}

const isAt = (
  { scrollTop, scrollLeft }: HTMLElement,
  target: { top: number; left: number },
  tolerance: number,
) =>
  Math.abs(scrollTop - target.top) <= tolerance && Math.abs(scrollLeft - target.left) <= tolerance
