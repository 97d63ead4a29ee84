import { useEffect, useMemo, useRef } from "react"

const GIVE_UP_MS = 1200

/** Tells a scroll that the program started from the user's own. */
export function useScrollAim(onSettled: () => void) {
  const settled = useRef(onSettled)
  settled.current = onSettled

  const scroll = useMemo(() => {
    let target: number | null = null
    let timer: ReturnType<typeof setTimeout> | undefined
    const release = () => {
      clearTimeout(timer)
      target = null
    }
    const end = () => {
      if (target === null) return
      release()
      settled.current()
    }
    return {
      aim(index: number) {
        release()
        target = index
        timer = setTimeout(end, GIVE_UP_MS)
      },
      /** False while a page only passes by on the way to the target. */
      settle(index: number): boolean {
        if (target === null) return true
        if (index !== target) return false
        release()
        return true
      },
      release,
      end,
    }
  }, [])

  useEffect(() => scroll.release, [scroll])
  return scroll
}
