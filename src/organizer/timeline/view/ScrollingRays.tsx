import { type RefObject, useEffect, useState } from "react"
import { type RayView, type ReelState, TimelineStatusRays } from "@/organizer/timeline/rays"
import { followViewport } from "./followViewport"

interface ScrollingRaysProps extends Omit<RayView, "viewport"> {
  scroller: RefObject<HTMLElement | null>
  reelStates: readonly ReelState[]
}

/** Follows the scrolling by itself, so that nothing else is drawn anew for it. */
export function ScrollingRays({ scroller, ...rays }: ScrollingRaysProps) {
  const [viewport, setViewport] = useState<RayView["viewport"] | null>(null)
  useEffect(() => {
    const element = scroller.current
    if (!element) return
    const follow = () => setViewport({ topPx: element.scrollTop, heightPx: element.clientHeight })
    follow()
    return followViewport(element, follow)
  }, [scroller])
  return viewport && <TimelineStatusRays viewport={viewport} {...rays} />
}
