import type { EventPayload, TaskPayload, useOrganizerMutations } from "@/organizer/items/queries"
import type { TimelineItem } from "./model/timelineItem"

export type TimelineEditResult =
  { taskPayload: Partial<TaskPayload> } | { eventPayload: Partial<EventPayload> }

type ItemMutations = Pick<
  ReturnType<typeof useOrganizerMutations>,
  "taskUpdateMutation" | "taskDeleteMutation" | "eventUpdateMutation" | "eventDeleteMutation"
>

/** What can be done to an item. Each promise fails when nothing was saved. */
export interface TimelineItemActions {
  toggleDone: (item: TimelineItem) => Promise<unknown>
  saveEdit: (item: TimelineItem, result: TimelineEditResult) => Promise<unknown>
  remove: (item: TimelineItem) => Promise<unknown>
}

export function createTimelineItemActions(mutations: ItemMutations): TimelineItemActions {
  const updateTask = mutations.taskUpdateMutation.mutateAsync
  const updateEvent = mutations.eventUpdateMutation.mutateAsync
  return {
    toggleDone: ({ kind, id, raw }) => {
      const payload = { completed: !raw.completed }
      return kind === "task"
        ? updateTask({ taskId: id, payload })
        : updateEvent({ eventId: id, payload })
    },
    saveEdit: ({ id }, result) =>
      "taskPayload" in result
        ? updateTask({ taskId: id, payload: result.taskPayload })
        : updateEvent({ eventId: id, payload: result.eventPayload }),
    remove: ({ kind, id }) =>
      kind === "task"
        ? mutations.taskDeleteMutation.mutateAsync(id)
        : mutations.eventDeleteMutation.mutateAsync(id),
  }
}
