import { useState } from "react"
import type { Read } from "@/core/reads"
import { TimelineCreateDialog } from "@/organizer/items/forms"
import {
  type EventPayload,
  type OrganizerEventView,
  type OrganizerTaskView,
  type TaskPayload,
  useOrganizerMutations,
} from "@/organizer/items/queries"
import {
  createTimelineItemActions,
  eventToTimelineItem,
  taskToTimelineItem,
  toLocalDateTimeInput,
} from "@/organizer/items/schedule"
import { TimelineClipDetailSheet } from "@/organizer/items/sheet"

interface AreaItems {
  tasks: Read<OrganizerTaskView[]>
  events: Read<OrganizerEventView[]>
}

/** Opens, changes and creates what concerns an area. */
export function useAreaOrganizer(roomId: string, items: AreaItems) {
  const [openId, setOpenId] = useState<string | null>(null)
  const [createAt, setCreateAt] = useState<string | null>(null)
  const actions = useAreaOrganizerActions(roomId)
  const close = () => setOpenId(null)

  return {
    openItem: setOpenId,
    startCreating: () => setCreateAt(toLocalDateTimeInput(new Date())),
    overlays: (
      <>
        <TimelineClipDetailSheet
          item={findItem(items, openId)}
          onClose={close}
          actions={actions.clip}
          onSaved={close}
        />
        <TimelineCreateDialog
          open={createAt !== null}
          onOpenChange={(open) => !open && setCreateAt(null)}
          initialDateISO={createAt ?? ""}
          onCreateTask={actions.createTask}
          onCreateEvent={actions.createEvent}
          isSubmitting={actions.creating}
        />
      </>
    ),
  }
}

function useAreaOrganizerActions(room_id: string) {
  const mutations = useOrganizerMutations()
  const { taskCreateMutation, eventCreateMutation } = mutations
  return {
    clip: createTimelineItemActions(mutations),
    createTask: (task: TaskPayload, duration_min: number) =>
      taskCreateMutation.mutateAsync({ ...task, room_id, duration_min }),
    createEvent: (event: EventPayload, duration_min: number) =>
      eventCreateMutation.mutateAsync({ ...event, room_id, duration_min }),
    creating: taskCreateMutation.isPending || eventCreateMutation.isPending,
  }
}

function findItem({ tasks, events }: AreaItems, id: string | null) {
  const now = new Date()
  const task = tasks.kind === "known" && tasks.data.find(({ task_id }) => task_id === id)
  if (task) return taskToTimelineItem(task, now)
  const event = events.kind === "known" && events.data.find(({ event_id }) => event_id === id)
  return event ? eventToTimelineItem(event, now) : null
}
