import { type RefObject, useEffect, useRef } from "react"

const NEAR_PX = 80

/** Keeps the end of a growing list in sight, unless the reader has scrolled back. */
export function useFollowEnd(list: RefObject<HTMLElement | null>, jump: unknown) {
  const following = useRef(true)
  useEffect(() => {
    const element = list.current
    if (!element) return
    const note = () => {
      const { scrollHeight, scrollTop, clientHeight } = element
      following.current = scrollHeight - scrollTop - clientHeight < NEAR_PX
    }
    // Long answers grow once more when they are formatted, which no state tells.
    const observer = new MutationObserver(() => following.current && toEnd(element))
    observer.observe(element, { childList: true, characterData: true, subtree: true })
    element.addEventListener("scroll", note, { passive: true })
    return () => {
      observer.disconnect()
      element.removeEventListener("scroll", note)
    }
  }, [list])

  // What the grower has just asked or must answer is shown wherever they were reading.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new value counts, not what it is.
  useEffect(() => {
    following.current = true
    if (list.current) toEnd(list.current)
  }, [list, jump])
}

const toEnd = (element: HTMLElement) => element.scrollTo({ top: element.scrollHeight })
