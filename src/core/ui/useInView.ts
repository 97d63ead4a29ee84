import { type RefObject, useEffect, useState } from "react"

export function useInView(element: RefObject<Element | null>, initial = false): boolean {
  const [inView, setInView] = useState(initial)

  useEffect(() => {
    const target = element.current
    if (!target || typeof IntersectionObserver === "undefined") return
    const observer = new IntersectionObserver(([entry]) => {
      if (entry) setInView(entry.isIntersecting)
    })
    observer.observe(target)
    return () => observer.disconnect()
  }, [element])

  return inView
}
