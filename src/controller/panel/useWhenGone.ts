import { useLayoutEffect, useRef } from "react"

/** Lets a field hand on what was typed: nobody tells it that it was left when its screen goes. */
export function useWhenGone(handOn: () => void): void {
  const latest = useRef(handOn)
  useLayoutEffect(() => {
    latest.current = handOn
  })
  useLayoutEffect(() => () => latest.current(), [])
}
