import { useEffect, useEffectEvent, useState } from "react"
import type { TimelineItem } from "@/organizer/items/schedule"

const FIRST_STEP_MS = 500
const REEL_STEP_MS = 2000
const STEPS = 5

interface ReelFocusTourInput {
  list: readonly TimelineItem[]
  run: boolean
}

interface Tour {
  /** The item to go to; `step` tells two visits apart. */
  aim: { item: TimelineItem; index: number; step: number } | null
  shown: { item: TimelineItem; index: number; step: number } | null
}

const NOWHERE: Tour = { aim: null, shown: null }

/** Leads from item to item for a while, until somebody touches the page. */
export function useReelFocusTour({ list, run }: ReelFocusTourInput) {
  const [tour, setTour] = useState(NOWHERE)
  const [isPaused, setPaused] = useState(false)
  const isRunning = run && !isPaused

  const advance = useEffectEvent((step: number) => {
    const index = nextIndex(list, tour.shown)
    const item = list[index]
    if (item) setTour({ ...tour, aim: { item, index, step } })
  })

  useEffect(() => {
    if (!isRunning) return
    const timers = Array.from({ length: STEPS }, (_, step) =>
      setTimeout(() => advance(step), FIRST_STEP_MS + step * REEL_STEP_MS),
    )
    return () => timers.forEach(clearTimeout)
  }, [isRunning])

  useEffect(() => {
    if (run) return
    setTour(NOWHERE)
    setPaused(false)
  }, [run])

  const { aim, shown } = tour
  return {
    shown,
    focus: aim && {
      key: `${aim.step} ${aim.item.id}`,
      item: aim.item,
      onArrive: () => setTour({ aim, shown: aim }),
    },
    pause() {
      setPaused(true)
      setTour({ ...tour, aim: null })
    },
  }
}

/** After the last shown one, or the one that has taken its place. */
function nextIndex(
  list: readonly Pick<TimelineItem, "id">[],
  last: { item: Pick<TimelineItem, "id">; index: number } | null,
): number {
  if (!last) return 0
  const found = list.findIndex(({ id }) => id === last.item.id)
  return (found < 0 ? last.index : found + 1) % Math.max(1, list.length)
}
