import { useEffect, useRef } from "react"

/** For a screen whose opening took away the pressed control: a screen reader goes on from its heading. */
export function useHeadingFocus() {
  const heading = useRef<HTMLHeadingElement>(null)
  useEffect(() => heading.current?.focus({ preventScroll: true }), [])
  return { ref: heading, tabIndex: -1 }
}
