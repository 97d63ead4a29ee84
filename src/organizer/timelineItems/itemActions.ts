import type { EventPayload, EventUpdate, TaskPayload, TaskUpdate } from "@/organizer/items"
import type { TimelineItem } from "./model/timelineItem"

export type TimelineEditResult =
  { taskPayload: Partial<TaskPayload> } | { eventPayload: Partial<EventPayload> }

interface ItemWrites {
  onTaskUpdate: (update: TaskUpdate) => Promise<unknown>
  onEventUpdate: (update: EventUpdate) => Promise<unknown>
  onTaskDelete: (taskId: string) => Promise<unknown>
  onEventDelete: (eventId: string) => Promise<unknown>
}

/** What can be done to an item. Each promise fails when nothing was saved. */
export interface TimelineItemActions {
  toggleDone: (item: TimelineItem) => Promise<unknown>
  saveEdit: (item: TimelineItem, result: TimelineEditResult) => Promise<unknown>
  remove: (item: TimelineItem) => Promise<unknown>
}

export function createTimelineItemActions(writes: ItemWrites): TimelineItemActions {
  const { onTaskUpdate, onEventUpdate, onTaskDelete, onEventDelete } = writes
  return {
    toggleDone: ({ kind, id, raw }) => {
      const payload = { completed: !raw.completed }
      return kind === "task"
        ? onTaskUpdate({ taskId: id, payload })
        : onEventUpdate({ eventId: id, payload })
    },
    saveEdit: ({ id }, result) =>
      "taskPayload" in result
        ? onTaskUpdate({ taskId: id, payload: result.taskPayload })
        : onEventUpdate({ eventId: id, payload: result.eventPayload }),
    remove: ({ kind, id }) => (kind === "task" ? onTaskDelete(id) : onEventDelete(id)),
  }
}
