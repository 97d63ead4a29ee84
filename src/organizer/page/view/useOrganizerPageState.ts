import { useMemo, useState } from "react"
import { toast } from "sonner"
import type { Read } from "@/core/reads"
import { useTranslation } from "@/i18n"
import {
  eventPayloadOf,
  notePayloadOf,
  type OrganizerForms,
  taskPayloadOf,
  useOrganizerForms,
} from "@/organizer/items/forms"
import { useLabelsOfNotes } from "@/organizer/items/labels"
import { useArcDays } from "@/organizer/items/preferences"
import {
  type OrganizerMutations,
  type OrganizerNoteView,
  useOrganizerMutations,
  useOrganizerQueries,
} from "@/organizer/items/queries"
import { useDayFixedNow } from "@/organizer/items/schedule"
import { computeFetchRange } from "@/organizer/page/calendar"
import type { OrganizerTab } from "./tabs"
import { usePickedDay } from "./usePickedDay"

/** Everything that the tabs share: what is loaded, and the forms that write to it. */
export function useOrganizerPageState(tab: OrganizerTab) {
  const { t } = useTranslation()
  const now = useDayFixedNow()
  const [chosenDate, setCurrentDate] = useState<Date | null>(null)
  // Until somebody turns the page, the calendar does so itself with each new month.
  const currentDate = chosenDate ?? now
  const pickedDay = usePickedDay()
  const arc = useArcDays()
  const forms = useOrganizerForms(tab)
  const mutations = useOrganizerMutations()
  const lists = useOrganizerLists({
    tab,
    now,
    arcDays: arc.arcDays,
    currentDate: pickedDay ?? currentDate,
  })

  async function createTask() {
    const { form, finish } = forms.task
    const payload = taskPayloadOf(form)
    if (!payload) return void toast.error(t("organizer.task_required"))
    await mutations.taskCreateMutation.mutateAsync(payload)
    finish(form)
  }

  async function createEvent() {
    const { form, finish } = forms.event
    const payload = eventPayloadOf(form)
    if (!payload) return void toast.error(t("organizer.event_required"))
    await mutations.eventCreateMutation.mutateAsync(payload)
    finish(form)
  }

  async function submitNote() {
    const { form, finish } = forms.note
    const payload = notePayloadOf(form)
    const { editing } = form
    if (!payload) return void toast.error(t("organizer.note_required"))
    const isUpdated =
      editing &&
      (await mutations.noteUpdateMutation.mutateAsync({ opened: editing, written: payload }))
    // Beside what another window made of the note, so that neither is lost.
    if (!isUpdated) await mutations.noteCreateMutation.mutateAsync(payload)
    finish(form)
  }

  return {
    ...lists,
    arc,
    pickedDay,
    currentDate,
    setCurrentDate,
    forms,
    mutations,
    handlers: { createTask, createEvent, submitNote },
    listActions: useListActions(forms, mutations),
  }
}

export type PageState = ReturnType<typeof useOrganizerPageState>

/** What the lists do. It stays the same: they are only drawn anew for a change of their own. */
function useListActions(forms: OrganizerForms, mutations: OrganizerMutations) {
  const { show: showTask } = forms.task
  const { show: showEvent } = forms.event
  const { show: showNote } = forms.note
  const { mutate: updateTask } = mutations.taskUpdateMutation
  const { mutate: updateEvent } = mutations.eventUpdateMutation
  const { mutateAsync: deleteTask } = mutations.taskDeleteMutation
  const { mutateAsync: deleteEvent } = mutations.eventDeleteMutation
  const { mutateAsync: deleteNote } = mutations.noteDeleteMutation
  return useMemo(
    () => ({
      addTask: () => showTask(),
      addEvent: () => showEvent(),
      addNote: () => showNote({ editing: null, noteTitle: "", noteContent: "" }),
      editNote: (note: OrganizerNoteView) =>
        showNote({ editing: note, noteTitle: note.title ?? "", noteContent: note.content }),
      toggleTask: (taskId: string, completed: boolean) =>
        updateTask({ taskId, payload: { completed } }),
      toggleEvent: (eventId: string, completed: boolean) =>
        updateEvent({ eventId, payload: { completed } }),
      deleteTask,
      deleteEvent,
      deleteNote,
    }),
    [showTask, showEvent, showNote, updateTask, updateEvent, deleteTask, deleteEvent, deleteNote],
  )
}

interface ListsInput {
  tab: OrganizerTab
  now: Date
  arcDays: number
  currentDate: Date
}

/** What the timeline and the calendar show, and everything that is still to be done. */
function useOrganizerLists({ tab, now, arcDays, currentDate }: ListsInput) {
  const range = computeFetchRange({ now, arcDays, currentDate, viewMode: "month" })
  const params = { ...range, all_pending: true }
  const { tasksRead, eventsRead, notesRead, tasks, events } = useOrganizerQueries({
    tasksQueryParams: params,
    eventsQueryParams: params,
    inSight: tab === "timeline" || tab === "calendar" ? ["tasks", "events"] : [tab],
  })
  // After the notes, which needn't wait for them.
  const labels = useLabelsOfNotes({ inSight: tab === "notes" })
  return {
    tasksRead,
    eventsRead,
    notesRead: useNewestFirst(notesRead),
    labelsOfNotes: labels.data,
    tasks,
    events,
  }
}

function useNewestFirst(read: Read<OrganizerNoteView[]>): Read<OrganizerNoteView[]> {
  return useMemo(() => {
    if (read.kind !== "known") return read
    return { ...read, data: read.data.toSorted((a, b) => (a.created_at < b.created_at ? 1 : -1)) }
  }, [read])
}
