import { useEffect, useState } from "react"

/** So many new ones can be drawn without a frame being late. */
const NEW_IN_A_FRAME = 40

/** Shows what is new a few at a time, a frame later each; the first of them come first. */
export function useGradually(ids: readonly string[]): ReadonlySet<string> {
  const [shown, setShown] = useState<ReadonlySet<string>>(new Set())
  const next = new Set<string>()
  let added = 0
  for (const id of ids) {
    if (shown.has(id)) next.add(id)
    else if (added < NEW_IN_A_FRAME) {
      next.add(id)
      added++
    }
  }
  useEffect(() => {
    if (added === 0 && next.size === shown.size) return
    const frame = requestAnimationFrame(() => setShown(next))
    return () => cancelAnimationFrame(frame)
  })
  return next
}
