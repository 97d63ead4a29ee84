import { useEffect, useMemo, useState } from "react"
import type { OrganizerEventView, OrganizerTaskView } from "@/organizer/items/queries"
import { eventToTimelineItem, type TimelineItem, taskToTimelineItem } from "./model/timelineItem"

interface TimelineSources {
  tasks: readonly OrganizerTaskView[]
  events: readonly OrganizerEventView[]
  now: Date
}

/** Tasks and events together, the earliest first. */
export function useTimelineItems({ tasks, events, now }: TimelineSources): TimelineItem[] {
  return useMemo(
    () =>
      [
        ...tasks.map((task) => keepWhileSame(taskToTimelineItem(task, now))),
        ...events.map((event) => keepWhileSame(eventToTimelineItem(event, now))),
      ].sort((a, b) => a.start.getTime() - b.start.getTime()),
    [tasks, events, now],
  )
}

const latest = new WeakMap<TimelineItem["raw"], TimelineItem>()

/** Time passing changes few items: the others stay the same objects and aren't drawn anew. */
function keepWhileSame(item: TimelineItem): TimelineItem {
  const last = latest.get(item.raw)
  if (last?.state === item.state) return last
  latest.set(item.raw, item)
  return item
}

export function useNowTicker(intervalMs = 30_000): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), intervalMs)
    return () => clearInterval(timer)
  }, [intervalMs])
  return now
}

/** The time of the first look on each local day: what hangs on the day changes once a day. */
export function useDayFixedNow(): Date {
  const now = useNowTicker()
  const [fixed, setFixed] = useState(now)
  if (now.toDateString() === fixed.toDateString()) return fixed
  setFixed(now)
  return now
}
