import { useEffect, useRef } from "react"
import { useInView } from "../useInView"

/**
 * The end of a list that is made piece by piece: thousands of entries would hold up the app, also
 * those that nobody has scrolled to. Give it the number of entries as its key.
 */
export function ListEnd({ onNear }: { onNear: () => void }) {
  // Reaches up over the last entries, so that the next ones are there before anybody is.
  const reach = useRef<HTMLSpanElement>(null)
  const isNear = useInView(reach)
  useEffect(() => {
    if (isNear) onNear()
  }, [isNear, onNear])
  return (
    <li aria-hidden className="pointer-events-none relative h-px shrink-0">
      <span ref={reach} className="absolute bottom-0 h-[200vh] w-px" />
    </li>
  )
}
