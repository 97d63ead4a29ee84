import { type RefObject, useEffect, useRef } from "react"

const NEAR_PX = 80

/** Keeps the end of a growing list in sight, unless the reader has scrolled back. */
export function useFollowEnd(list: RefObject<HTMLElement | null>, grown: unknown[], jump: unknown) {
  const following = useRef(true)
  useEffect(() => {
    const element = list.current
    if (!element) return
    const note = () => {
      const { scrollHeight, scrollTop, clientHeight } = element
      following.current = scrollHeight - scrollTop - clientHeight < NEAR_PX
    }
    element.addEventListener("scroll", note, { passive: true })
    return () => element.removeEventListener("scroll", note)
  }, [list])

  // What the grower has just asked or must answer is shown wherever they were reading.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new value counts, not what it is.
  useEffect(() => {
    following.current = true
  }, [jump])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new value counts, not what it is.
  useEffect(() => {
    const element = list.current
    if (following.current) element?.scrollTo({ top: element.scrollHeight })
  }, [list, jump, ...grown])
}
