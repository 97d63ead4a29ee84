import type { OrganizerItemRef } from "@/organizer/data/records"
import type { OrganizerEventView, OrganizerTaskView } from "@/organizer/items/queries"

/** What needs attention first stands first. */
export const TIMELINE_ITEM_STATES = ["overdue", "pending", "done"] as const
export type TimelineItemState = (typeof TIMELINE_ITEM_STATES)[number]

interface Placed {
  id: string
  start: Date
  /** 0 when it has none. */
  durationMin: number
  columnIndex?: number
  title: string
  description?: string
  state: TimelineItemState
}

/** A task or an event, on its place in time. */
export type TimelineItem = Placed &
  ({ kind: "task"; raw: OrganizerTaskView } | { kind: "event"; raw: OrganizerEventView })

export type TimelineKind = TimelineItem["kind"]

function timelineItemState(completed: boolean, at: string, now: Date): TimelineItemState {
  if (completed) return "done"
  return Date.parse(at) < now.getTime() ? "overdue" : "pending"
}

export const taskToTimelineItem = (task: OrganizerTaskView, now: Date): TimelineItem => ({
  id: task.task_id,
  kind: "task",
  start: new Date(task.due_date),
  durationMin: task.duration_min ?? 0,
  columnIndex: task.column_index,
  title: task.name,
  description: task.description,
  state: timelineItemState(task.completed, task.due_date, now),
  raw: task,
})

export const eventToTimelineItem = (event: OrganizerEventView, now: Date): TimelineItem => ({
  id: event.event_id,
  kind: "event",
  start: new Date(event.date),
  durationMin: event.duration_min ?? 0,
  columnIndex: event.column_index,
  title: event.description,
  state: timelineItemState(event.completed, event.date, now),
  raw: event,
})

export const timelineItemTarget = ({ kind, id }: TimelineItem): OrganizerItemRef => ({ kind, id })

export const endOf = ({ start, durationMin }: Pick<TimelineItem, "start" | "durationMin">) =>
  new Date(start.getTime() + durationMin * 60_000)
