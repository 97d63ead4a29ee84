import { toast } from "sonner"
import { type TextKey, useTranslation } from "@/i18n"
import { dropReminderNotifications } from "@/organizer/data/notifications"
import { useOrganizerMutation } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { columnOf } from "./columnOf"
import { createInArea } from "./createInArea"
import {
  type EventPayload,
  type NotePayload,
  type TaskPayload,
  toEventInput,
  toEventPatch,
  toTaskInput,
  toTaskPatch,
} from "./model/payloads"

export interface TaskUpdate {
  taskId: string
  payload: Partial<TaskPayload>
}

export interface EventUpdate {
  eventId: string
  payload: Partial<EventPayload>
}

/** Everything that screens change. Each failure, and each creation and deletion, tells so itself. */
export function useOrganizerMutations() {
  return {
    taskCreateMutation: useNotedMutation(
      (store, payload: TaskPayload) =>
        createInArea(payload.room_id, async () => {
          const column_index = await columnOf(store, payload, payload.due_date)
          return store.tasks.create(toTaskInput({ ...payload, column_index }))
        }),
      "organizer.task_create_error",
      "organizer.task_created",
      { once: true },
    ),
    taskUpdateMutation: useNotedMutation(
      (store, { taskId, payload }: TaskUpdate) => store.tasks.update(taskId, toTaskPatch(payload)),
      "organizer.task_update_error",
    ),
    taskDeleteMutation: useNotedMutation(
      async (store, taskId: string) =>
        dropReminderNotifications((await store.tasks.delete(taskId)).reminderNativeIds),
      "organizer.task_delete_error",
      "organizer.task_deleted",
    ),
    eventCreateMutation: useNotedMutation(
      (store, payload: EventPayload) =>
        createInArea(payload.room_id, async () => {
          const column_index = await columnOf(store, payload, payload.date)
          return store.events.create(toEventInput({ ...payload, column_index }))
        }),
      "organizer.event_create_error",
      "organizer.event_created",
      { once: true },
    ),
    eventUpdateMutation: useNotedMutation(
      (store, { eventId, payload }: EventUpdate) =>
        store.events.update(eventId, toEventPatch(payload)),
      "organizer.event_update_error",
    ),
    eventDeleteMutation: useNotedMutation(
      async (store, eventId: string) =>
        dropReminderNotifications((await store.events.delete(eventId)).reminderNativeIds),
      "organizer.event_delete_error",
      "organizer.event_deleted",
    ),
    noteCreateMutation: useNotedMutation(
      (store, payload: NotePayload) => store.notes.create(payload),
      "organizer.note_create_error",
      "organizer.note_created",
      { once: true },
    ),
    noteUpdateMutation: useNotedMutation(
      (store, { noteId, payload }: { noteId: string; payload: Partial<NotePayload> }) =>
        store.notes.update(noteId, payload),
      "organizer.note_update_error",
    ),
    noteDeleteMutation: useNotedMutation(
      (store, noteId: string) => store.notes.delete(noteId),
      "organizer.note_delete_error",
      "organizer.note_deleted",
    ),
  }
}

export type OrganizerMutations = ReturnType<typeof useOrganizerMutations>

function useNotedMutation<Variables, Result>(
  run: (store: OrganizerStore, variables: Variables) => Promise<Result>,
  failure: TextKey,
  success?: TextKey,
  { once }: { once?: boolean } = {},
) {
  const { t } = useTranslation()
  return useOrganizerMutation(run, {
    once,
    // At the top a success would lie over the tabs that are pressed next; but there no keyboard hides
    // a failure.
    onSuccess: () => success && toast.success(t(success), { position: "bottom-center" }),
    onError: () => toast.error(t(failure)),
  })
}
