import { type FormEvent, useState } from "react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { TextAreaField, TextField } from "@/organizer/forms"
import { LocalLabelPicker } from "@/organizer/labels"
import {
  localDateTimeToIso,
  type TimelineEditResult,
  type TimelineItem,
  timelineItemTarget,
  toLocalDateTimeInput,
} from "@/organizer/timelineItems"

interface TimelineClipEditFormProps {
  item: TimelineItem
  /** The form stays, with its texts, when the promise is broken. */
  onSave: (result: TimelineEditResult) => Promise<void>
  onCancel: () => void
}

export function TimelineClipEditForm({ item, onSave, onCancel }: TimelineClipEditFormProps) {
  const { t } = useTranslation()
  const [initialDate] = useState(() => toLocalDateTimeInput(item.start))
  const [name, setName] = useState(item.kind === "task" ? item.raw.name : "")
  const [description, setDescription] = useState(item.raw.description)
  const [date, setDate] = useState(initialDate)
  const [isSaving, setSaving] = useState(false)

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!date || isSaving) return
    const text = description.trim()
    // The field holds whole minutes: writing back what nobody changed would cut the seconds.
    const moved = date === initialDate ? undefined : localDateTimeToIso(date)
    setSaving(true)
    try {
      await onSave(
        item.kind === "task"
          ? { taskPayload: { name: name.trim(), description: text, due_date: moved } }
          : { eventPayload: { description: text, date: moved } },
      )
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
      {item.kind === "task" && (
        <TextField
          id="edit-name"
          testId="edit-name-input"
          label={t("organizer.timeline_edit_name_label")}
          value={name}
          onChange={setName}
        />
      )}
      <TextAreaField
        id="edit-description"
        testId="edit-description-input"
        label={t("organizer.timeline_edit_description_label")}
        rows={2}
        value={description}
        onChange={setDescription}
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
        onChange={setDate}
      />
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
