import { useEffect, useMemo, useState } from "react"
import { assignTimelineLanes, type TimelineItem } from "@/organizer/items/schedule"
import { type ReelState, reelTargetsForLane } from "./model/reels"

const REEL_CYCLE_MS = 12_800

interface StatusReelsInput {
  items: readonly TimelineItem[]
  reelCount: number
  arcDays: number
  nowMs: number
  isActive: boolean
}

/** One target for each lane; all of them move on together. */
export function useStatusReels(input: StatusReelsInput): ReelState[] {
  const { items, reelCount, arcDays, nowMs, isActive } = input
  const [turn, setTurn] = useState({ reelCount, count: 0 })
  if (turn.reelCount !== reelCount) setTurn({ reelCount, count: 0 })

  // biome-ignore lint/correctness/useExhaustiveDependencies: another number of reels starts anew
  useEffect(() => {
    if (!isActive) return
    const clock = setInterval(
      () => setTurn((last) => ({ ...last, count: last.count + 1 })),
      REEL_CYCLE_MS,
    )
    return () => clearInterval(clock)
  }, [isActive, reelCount])

  const targets = useMemo(() => {
    const source = { items, lanes: assignTimelineLanes(items), arcDays, nowMs }
    return Array.from({ length: reelCount }, (_, lane) => reelTargetsForLane(source, lane))
  }, [items, reelCount, arcDays, nowMs])

  return useMemo(
    () =>
      targets.map((lane, reelIndex) => ({
        reelIndex,
        target: lane[turn.count % lane.length] ?? null,
      })),
    [targets, turn.count],
  )
}
