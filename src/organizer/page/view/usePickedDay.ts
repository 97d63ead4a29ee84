import { useMemo } from "react"
import { useLocation } from "react-router"

/** The calendar's day that led to the timeline; going back in the history or reloading finds it again. */
export function usePickedDay(): Date | undefined {
  const state: unknown = useLocation().state
  const isPick = typeof state === "object" && state !== null && "day" in state
  const day = isPick ? Number(state.day) : null
  return useMemo(() => (day === null ? undefined : new Date(day)), [day])
}
