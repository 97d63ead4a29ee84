import { useCallback, useMemo, useState } from "react"
import { toast } from "sonner"
import type { Read } from "@/core/reads"
import { useTranslation } from "@/i18n"
import {
  eventPayloadOf,
  notePayloadOf,
  taskPayloadOf,
  useOrganizerForms,
} from "@/organizer/items/forms"
import { useLabelsOfNotes } from "@/organizer/items/labels"
import { useArcDays } from "@/organizer/items/preferences"
import {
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
  const [currentDate, setCurrentDate] = useState(() => new Date())
  const pickedDay = usePickedDay()
  const arc = useArcDays()
  const forms = useOrganizerForms()
  const mutations = useOrganizerMutations({
    onTaskCreated: forms.task.reset,
    onEventCreated: forms.event.reset,
    onNoteSaved: forms.note.reset,
  })
  const lists = useOrganizerLists({
    tab,
    arcDays: arc.arcDays,
    currentDate: pickedDay ?? currentDate,
  })

  function createTask() {
    const payload = taskPayloadOf(forms.task.form)
    if (payload) mutations.taskCreateMutation.mutate(payload)
    else toast.error(t("organizer.task_required"))
  }

  function createEvent() {
    const payload = eventPayloadOf(forms.event.form)
    if (payload) mutations.eventCreateMutation.mutate(payload)
    else toast.error(t("organizer.event_required"))
  }

  function submitNote() {
    const payload = notePayloadOf(forms.note.form)
    const noteId = forms.note.form.editingNoteId
    if (!payload) toast.error(t("organizer.note_required"))
    else if (noteId) mutations.noteUpdateMutation.mutate({ noteId, payload })
    else mutations.noteCreateMutation.mutate(payload)
  }

  const startCreateNote = () =>
    forms.note.show({ editingNoteId: null, noteTitle: "", noteContent: "" })

  // The cards of a list are only drawn anew for a change of their own, so these stay the same.
  const { show: showNoteForm } = forms.note
  const startEditNote = useCallback(
    ({ note_id, title, content }: OrganizerNoteView) =>
      showNoteForm({ editingNoteId: note_id, noteTitle: title ?? "", noteContent: content }),
    [showNoteForm],
  )
  const { mutate: updateTask } = mutations.taskUpdateMutation
  const toggleTask = useCallback(
    (taskId: string, completed: boolean) => updateTask({ taskId, payload: { completed } }),
    [updateTask],
  )
  const { mutate: updateEvent } = mutations.eventUpdateMutation
  const toggleEvent = useCallback(
    (eventId: string, completed: boolean) => updateEvent({ eventId, payload: { completed } }),
    [updateEvent],
  )

  return {
    ...lists,
    arc,
    pickedDay,
    currentDate,
    setCurrentDate,
    forms,
    mutations,
    handlers: {
      createTask,
      createEvent,
      submitNote,
      startCreateNote,
      startEditNote,
      toggleTask,
      toggleEvent,
    },
  }
}

export type PageState = ReturnType<typeof useOrganizerPageState>

interface ListsInput {
  tab: OrganizerTab
  arcDays: number
  currentDate: Date
}

/** The lists also show everything that is still to be done; timeline and calendar keep their range. */
function useOrganizerLists({ tab, arcDays, currentDate }: ListsInput) {
  const now = useDayFixedNow()
  const range = computeFetchRange({ now, arcDays, currentDate, viewMode: "month" })
  const params = { ...range, all_pending: true }
  const { tasksRead, eventsRead, notesRead, tasks, events } = useOrganizerQueries({
    tasksQueryParams: params,
    eventsQueryParams: params,
    inSight: tab === "timeline" || tab === "calendar" ? ["tasks", "events"] : [tab],
  })
  // After the notes, which needn't wait for them.
  const labels = useLabelsOfNotes({ inSight: tab === "notes" })
  const { start_date, end_date } = range
  const inRange = useMemo(() => {
    const [start, end] = [Date.parse(start_date), Date.parse(end_date)]
    const isWithin = (time: string) => Date.parse(time) >= start && Date.parse(time) <= end
    return {
      tasks: tasks.filter(({ due_date }) => isWithin(due_date)),
      events: events.filter(({ date }) => isWithin(date)),
    }
  }, [tasks, events, start_date, end_date])
  return {
    tasksRead,
    eventsRead,
    notesRead: useNewestFirst(notesRead),
    labelsOfNotes: labels.data,
    inRange,
  }
}

function useNewestFirst(read: Read<OrganizerNoteView[]>): Read<OrganizerNoteView[]> {
  return useMemo(() => {
    if (read.kind !== "known") return read
    return { ...read, data: read.data.toSorted((a, b) => (a.created_at < b.created_at ? 1 : -1)) }
  }, [read])
}
