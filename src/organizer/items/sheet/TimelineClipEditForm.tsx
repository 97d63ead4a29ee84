import { type FormEvent, useState } from "react"
import { toast } from "sonner"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { SavingContext, TextAreaField, TextField } from "@/organizer/items/forms"
import { LocalLabelPicker } from "@/organizer/items/labels"
import {
  localDateTimeToIso,
  type TimelineEditResult,
  type TimelineItem,
  timelineItemTarget,
  toLocalDateTimeInput,
} from "@/organizer/items/schedule"

interface TimelineClipEditFormProps {
  item: TimelineItem
  /** The form stays, with its texts, when the promise is broken. */
  onSave: (result: TimelineEditResult) => Promise<unknown>
  onSaved: () => void
  onTyped: () => void
  onCancel: () => void
}

export function TimelineClipEditForm(props: TimelineClipEditFormProps) {
  const { item, onSave, onSaved, onTyped, onCancel } = props
  const { t } = useTranslation()
  const [initial] = useState(() => ({
    name: item.kind === "task" ? item.raw.name : "",
    description: item.raw.description,
    date: toLocalDateTimeInput(item.start),
  }))
  const [name, setName] = useState(initial.name)
  const [description, setDescription] = useState(initial.description)
  const [date, setDate] = useState(initial.date)
  const [isSaving, setSaving] = useState(false)
  const typed = (write: (text: string) => void) => (text: string) => {
    write(text)
    onTyped()
  }

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    const form = event.currentTarget
    if (isSaving) return
    // Writing back what nobody changed here would undo another window's change, and cut the seconds.
    const text = description === initial.description ? undefined : description.trim()
    const moved = date === initial.date ? undefined : localDateTimeToIso(date)
    if (moved === null) {
      toast.error(t(item.kind === "task" ? "organizer.task_required" : "organizer.event_required"))
      return
    }
    setSaving(true)
    try {
      await onSave(
        item.kind === "task"
          ? {
              taskPayload: {
                name: name === initial.name ? undefined : name.trim(),
                description: text,
                due_date: moved,
              },
            }
          : { eventPayload: { description: text, date: moved } },
      )
      // Who didn't wait for it may be writing something else.
      if (form.isConnected) onSaved()
    } catch {
      setSaving(false)
    }
  }

  return (
    <form
      noValidate
      data-testid="timeline-clip-edit-form"
      onSubmit={(event) => void submit(event)}
      className="grid min-w-0 gap-4"
    >
      <SavingContext value={isSaving}>
        {item.kind === "task" && (
          <TextField
            id="edit-name"
            testId="edit-name-input"
            label={t("organizer.timeline_edit_name_label")}
            value={name}
            onChange={typed(setName)}
          />
        )}
        <TextAreaField
          id="edit-description"
          testId="edit-description-input"
          label={t("organizer.timeline_edit_description_label")}
          rows={2}
          value={description}
          onChange={typed(setDescription)}
        />
        <div data-testid="edit-tags-field" className="grid gap-1.5">
          <span className="text-sm font-medium">{t("tags.title")}</span>
          <LocalLabelPicker target={timelineItemTarget(item)} placeholder={t("tags.add_tag")} />
        </div>
        <TextField
          id="edit-datetime"
          testId="edit-datetime-input"
          type="datetime-local"
          label={t("organizer.timeline_edit_date_label")}
          value={date}
          onChange={typed(setDate)}
        />
      </SavingContext>
      <div className="flex justify-end gap-2">
        <Button type="button" variant="outline" data-testid="edit-cancel-btn" onClick={onCancel}>
          {t("organizer.timeline_action_cancel")}
        </Button>
        <Button type="submit" data-testid="edit-save-btn" disabled={isSaving}>
          {isSaving && <Spinner className="text-current" />}
          {t("organizer.timeline_action_save")}
        </Button>
      </div>
    </form>
  )
}
