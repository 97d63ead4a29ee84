import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { useUnfinished } from "@/core/unfinished"
import type { OrganizerNoteView } from "@/organizer/items/queries"

export interface TaskForm {
  taskName: string
  taskDescription: string
  taskDueDate: string
}

export interface EventForm {
  eventDescription: string
  eventDate: string
}

export interface NoteForm {
  /** The note as it was opened; none while a new one is written. */
  editing: OrganizerNoteView | null
  noteTitle: string
  noteContent: string
}

const NO_TASK: TaskForm = { taskName: "", taskDescription: "", taskDueDate: "" }
const NO_EVENT: EventForm = { eventDescription: "", eventDate: "" }
const NO_NOTE: NoteForm = { editing: null, noteTitle: "", noteContent: "" }

export interface FormDialog<Form> {
  open: boolean
  form: Form
  change: (fields: Partial<Form>) => void
  /** Opens with what was typed before, or with the given texts. */
  show: (form?: Form) => void
  /** Closes and keeps what was typed. */
  hide: () => void
  /** Closes and empties, unless something else has been typed since `saved` was sent. */
  finish: (saved: Form) => void
}

function useFormDialog<Form extends object>(
  kind: string,
  empty: Form,
  tab: string,
): FormDialog<Form> {
  const [{ open, form }, setDialog] = useState({ open: false, form: empty })
  const goOn = useCallback(
    (kept: Form) =>
      setDialog((now) => (now.open ? now : { open: true, form: { ...empty, ...kept } })),
    [empty],
  )
  // An empty one would only stand in the way at the next start.
  useUnfinished(kind, open && Object.values(form).some(Boolean) ? form : null, goOn)
  const change = useCallback(
    (fields: Partial<Form>) =>
      setDialog(({ open, form }) => ({ open, form: { ...form, ...fields } })),
    [],
  )
  const show = useCallback(
    (next?: Form) => setDialog(({ form }) => ({ open: true, form: next ?? form })),
    [],
  )
  const hide = useCallback(() => setDialog(({ form }) => ({ open: false, form })), [])
  const finish = useCallback(
    (saved: Form) => setDialog((now) => (now.form === saved ? { open: false, form: empty } : now)),
    [empty],
  )
  const shownTab = useRef(tab)
  useEffect(() => {
    // The way back leads to another tab, also under an open dialog.
    if (shownTab.current !== tab) hide()
    shownTab.current = tab
  }, [tab, hide])
  return useMemo(
    () => ({ open, form, change, show, hide, finish }),
    [open, form, change, show, hide, finish],
  )
}

export interface OrganizerForms {
  task: FormDialog<TaskForm>
  event: FormDialog<EventForm>
  note: FormDialog<NoteForm>
}

export function useOrganizerForms(tab: string): OrganizerForms {
  return {
    task: useFormDialog("task", NO_TASK, tab),
    event: useFormDialog("event", NO_EVENT, tab),
    note: useFormDialog("note", NO_NOTE, tab),
  }
}
