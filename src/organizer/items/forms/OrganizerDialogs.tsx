import { Calendar, CircleCheck, StickyNote } from "lucide-react"
import { useTranslation } from "@/i18n"
import { TextAreaField, TextField } from "./Field"
import { ItemDialog } from "./ItemDialog"
import { ReminderOffer } from "./ReminderOffer"
import type { EventForm, FormDialog, NoteForm, OrganizerForms, TaskForm } from "./useOrganizerForms"

interface Submit {
  isSubmitting: boolean
  onSubmit: () => Promise<void>
}

interface OrganizerDialogsProps {
  forms: OrganizerForms
  task: Submit
  event: Submit
  note: Submit
}

export function OrganizerDialogs({ forms, task, event, note }: OrganizerDialogsProps) {
  return (
    <>
      <TaskDialog {...forms.task} {...task} />
      <EventDialog {...forms.event} {...event} />
      <NoteDialog {...forms.note} {...note} />
    </>
  )
}

function TaskDialog({ form, change, hide, ...dialog }: FormDialog<TaskForm> & Submit) {
  const { t } = useTranslation()
  return (
    <ItemDialog
      {...dialog}
      onClose={hide}
      hasText={Boolean(form.taskName || form.taskDescription)}
      icon={<CircleCheck aria-hidden />}
      title={t("organizer.create_task")}
      submitTestId="task-submit"
    >
      <TextField
        id="task-name-input"
        testId="task-name"
        label={t("organizer.task_name")}
        value={form.taskName}
        onChange={(taskName) => change({ taskName })}
      />
      <TextField
        id="task-desc-input"
        testId="task-desc"
        label={t("organizer.task_desc")}
        value={form.taskDescription}
        onChange={(taskDescription) => change({ taskDescription })}
      />
      <TextField
        id="task-due-input"
        testId="task-due"
        type="datetime-local"
        label={t("organizer.task_due")}
        value={form.taskDueDate}
        onChange={(taskDueDate) => change({ taskDueDate })}
      />
      {form.taskDueDate && <ReminderOffer />}
    </ItemDialog>
  )
}

function EventDialog({ form, change, hide, ...dialog }: FormDialog<EventForm> & Submit) {
  const { t } = useTranslation()
  return (
    <ItemDialog
      {...dialog}
      onClose={hide}
      hasText={Boolean(form.eventDescription)}
      icon={<Calendar aria-hidden />}
      title={t("organizer.create_event")}
      submitTestId="event-submit"
    >
      <TextField
        id="event-desc-input"
        testId="event-desc"
        label={t("organizer.event_desc")}
        value={form.eventDescription}
        onChange={(eventDescription) => change({ eventDescription })}
      />
      <TextField
        id="event-date-input"
        testId="event-date"
        type="datetime-local"
        label={t("organizer.event_date")}
        value={form.eventDate}
        onChange={(eventDate) => change({ eventDate })}
      />
      {form.eventDate && <ReminderOffer />}
    </ItemDialog>
  )
}

function NoteDialog({ form, change, hide, ...dialog }: FormDialog<NoteForm> & Submit) {
  const { t } = useTranslation()
  return (
    <ItemDialog
      {...dialog}
      onClose={hide}
      hasText={
        form.noteTitle !== (form.editing?.title ?? "") ||
        form.noteContent !== (form.editing?.content ?? "")
      }
      icon={<StickyNote aria-hidden />}
      title={t(form.editing ? "organizer.edit_note" : "organizer.create_note")}
      submitTestId="note-submit"
    >
      <TextField
        id="note-title-input"
        testId="note-title-input"
        label={t("organizer.note_title")}
        value={form.noteTitle}
        onChange={(noteTitle) => change({ noteTitle })}
      />
      <TextAreaField
        id="note-content-input"
        testId="note-content-input"
        label={t("organizer.note_content")}
        rows={6}
        value={form.noteContent}
        onChange={(noteContent) => change({ noteContent })}
      />
    </ItemDialog>
  )
}
