import { type ToasterProps, toast } from "sonner"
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
import { updateNote } from "./updateNote"

export interface TaskUpdate {
  taskId: string
  payload: Partial<TaskPayload>
}

export interface EventUpdate {
  eventId: string
  payload: Partial<EventPayload>
}

/**
 * Everything that screens change. Each failure, and each creation and deletion, tells so itself: a
 * success where the screen has nothing that is pressed next.
 */
export function useOrganizerMutations(successAt: ToasterProps["position"] = "bottom-center") {
  return {
    taskCreateMutation: useNotedMutation(
      (store, payload: TaskPayload) =>
        createInArea(payload.room_id, async () => {
          const column_index = await columnOf(store, payload, payload.due_date)
          return store.tasks.create(toTaskInput({ ...payload, column_index }))
        }),
      "organizer.task_create_error",
      "organizer.task_created",
      { once: true, successAt },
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
      { successAt },
    ),
    eventCreateMutation: useNotedMutation(
      (store, payload: EventPayload) =>
        createInArea(payload.room_id, async () => {
          const column_index = await columnOf(store, payload, payload.date)
          return store.events.create(toEventInput({ ...payload, column_index }))
        }),
      "organizer.event_create_error",
      "organizer.event_created",
      { once: true, successAt },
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
      { successAt },
    ),
    noteCreateMutation: useNotedMutation(
      (store, payload: NotePayload) => store.notes.create(payload),
      "organizer.note_create_error",
      "organizer.note_created",
      { once: true, successAt },
    ),
    noteUpdateMutation: useNotedMutation(updateNote, "organizer.note_update_error", undefined, {
      once: true,
    }),
    noteDeleteMutation: useNotedMutation(
      (store, noteId: string) => store.notes.delete(noteId),
      "organizer.note_delete_error",
      "organizer.note_deleted",
      { successAt },
    ),
  }
}

export type OrganizerMutations = ReturnType<typeof useOrganizerMutations>

const SUCCESS_NOTICE = "organizer-success"

/** For a sheet that opens where the notice stands: it would lie over the buttons. */
export const dismissSuccessNotice = () => toast.dismiss(SUCCESS_NOTICE)

function useNotedMutation<Variables, Result>(
  run: (store: OrganizerStore, variables: Variables) => Promise<Result>,
  failure: TextKey,
  success?: TextKey,
  { once, successAt }: { once?: boolean; successAt?: ToasterProps["position"] } = {},
) {
  const { t } = useTranslation()
  return useOrganizerMutation(run, {
    once,
    onSuccess: () =>
      success && toast.success(t(success), { id: SUCCESS_NOTICE, position: successAt }),
    // At the top, where no keyboard hides it.
    onError: () => toast.error(t(failure)),
  })
}
