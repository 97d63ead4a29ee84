import { useEffect, useRef } from "react"
import { useFocusBack } from "@/core/platform"

/**
 * For a screen whose opening took away the pressed control: a screen reader goes on from its heading,
 * or from the line that says what has happened.
 */
export function useHeadingFocus<Line extends HTMLElement = HTMLHeadingElement>() {
  const heading = useRef<Line>(null)
  useFocusBack(true)
  useEffect(() => heading.current?.focus({ preventScroll: true }), [])
  return { ref: heading, tabIndex: -1 }
}
