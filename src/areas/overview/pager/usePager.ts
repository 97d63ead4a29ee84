import { useCallback, useEffect, useRef } from "react"
import { pageAt } from "@/core/ui"
import { useScrollAim } from "./useScrollAim"

interface PagerInput {
  count: number
  current: number
  onChange: (page: number) => void
  motion: boolean
  /** Between two pages, each as wide as the scroller. */
  gap?: number
  onInteract: () => void
}

/** Pages side by side in a scroller that snaps to them. */
export function usePager({ count, current, onChange, motion, gap = 0, onInteract }: PagerInput) {
  const scroller = useRef<HTMLDivElement>(null)
  const aim = useScrollAim(() => showPage(pageInView()))

  function pageInView(): number {
    const element = scroller.current
    return element ? pageAt(element.scrollLeft, element.clientWidth + gap, count) : current
  }

  function showPage(page: number) {
    if (page !== current) onChange(page)
  }

  function scrollTo(page: number, smooth = motion) {
    const element = scroller.current
    aim.aim(page)
    element?.scrollTo({
      left: page * (element.clientWidth + gap),
      behavior: smooth ? "smooth" : "instant",
    })
    showPage(page)
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: pages came or went beside the shown one
  useEffect(() => {
    if (current > 0) scrollTo(current, false)
  }, [count])

  const latest = useRef(scrollTo)
  latest.current = scrollTo
  const goTo = useCallback((page: number, smooth?: boolean) => latest.current(page, smooth), [])

  return {
    goTo,
    scrollerProps: {
      ref: scroller,
      onScroll() {
        const page = pageInView()
        onInteract()
        if (aim.settle(page)) showPage(page)
      },
      onScrollEnd: aim.end,
      onFocus: onInteract,
      onPointerDown() {
        aim.release()
        onInteract()
      },
    },
  }
}
