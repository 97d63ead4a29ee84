import { Calendar, CircleCheck } from "lucide-react"
import { useContext, useState } from "react"
import { cn, Label, Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { EventPayload, TaskPayload } from "@/organizer/items/queries"
import { writtenDuration } from "@/organizer/items/schedule"
import { SavingContext, TextField } from "./Field"
import { ItemDialog } from "./ItemDialog"
import { DEFAULT_CREATE_DURATION_MIN, durationChoices } from "./model/durations"
import { eventPayloadOf, taskPayloadOf } from "./model/payloadOf"
import { ReminderOffer } from "./ReminderOffer"

interface TimelineCreateDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** The value of a date-time field: local, to the minute. */
  initialDateISO: string
  initialDurationMin?: number
  /** Where nobody picked one, the organizer finds one that is free at that time. */
  initialColumnIndex?: number
  /** The dialog closes once the promise is kept, and stays as it is when it is broken. */
  onCreateTask: (payload: TaskPayload, durationMin: number) => Promise<unknown>
  onCreateEvent: (payload: EventPayload, durationMin: number) => Promise<unknown>
  isSubmitting: boolean
}

/** Creates a task or an event at a point in time that was picked before. */
export function TimelineCreateDialog(props: TimelineCreateDialogProps) {
  const { open, initialDateISO, initialDurationMin } = props
  const [opening, setOpening] = useState({ open, initialDateISO, initialDurationMin, count: 0 })
  const isAnother =
    open !== opening.open ||
    initialDateISO !== opening.initialDateISO ||
    initialDurationMin !== opening.initialDurationMin
  if (isAnother) {
    // While it closes it keeps its texts: they would vanish before the dialog does.
    const count = opening.count + (open ? 1 : 0)
    setOpening({ open, initialDateISO, initialDurationMin, count })
  }
  return <CreateDialog key={opening.count} {...props} />
}

function CreateDialog(props: TimelineCreateDialogProps) {
  const { open, onOpenChange, initialColumnIndex, isSubmitting } = props
  const { t } = useTranslation()
  const [kind, setKind] = useState<"task" | "event">("task")
  const [name, setName] = useState("")
  const [description, setDescription] = useState("")
  const [date, setDate] = useState(props.initialDateISO)
  const [duration, setDuration] = useState(props.initialDurationMin ?? DEFAULT_CREATE_DURATION_MIN)
  const isTask = kind === "task"
  const place = { room_id: null, column_index: initialColumnIndex }
  const task = taskPayloadOf({ taskName: name, taskDescription: description, taskDueDate: date })
  const event = eventPayloadOf({ eventDescription: description, eventDate: date })
  const canSubmit = Boolean(isTask ? task : event)
  const hasText = Boolean(name.trim() || description.trim())

  async function submit(form: HTMLFormElement) {
    if (isTask && task) await props.onCreateTask({ ...task, ...place }, duration)
    else if (event) await props.onCreateEvent({ ...event, ...place }, duration)
    // Who didn't wait for it may be writing the next one.
    if (form.isConnected) onOpenChange(false)
  }

  return (
    <ItemDialog
      testId="timeline-create-dialog"
      submitTestId="create-submit"
      open={open}
      onClose={() => onOpenChange(false)}
      hasText={hasText}
      icon={isTask ? <CircleCheck aria-hidden /> : <Calendar aria-hidden />}
      title={t(isTask ? "organizer.create_task" : "organizer.create_event")}
      canSubmit={canSubmit}
      isSubmitting={isSubmitting}
      onSubmit={submit}
    >
      <KindSwitch kind={kind} onChange={setKind} />
      {isTask && (
        <TextField
          id="create-name-input"
          testId="create-name"
          label={t("organizer.task_name")}
          value={name}
          onChange={setName}
        />
      )}
      <TextField
        id="create-desc-input"
        testId="create-desc"
        label={t(isTask ? "organizer.task_desc" : "organizer.event_desc")}
        value={description}
        onChange={setDescription}
      />
      <div className="grid gap-5 sm:grid-cols-2">
        <TextField
          id="create-date-input"
          testId="create-date"
          type="datetime-local"
          label={t(isTask ? "organizer.task_due" : "organizer.event_date")}
          value={date}
          onChange={setDate}
        />
        <DurationField value={duration} onChange={setDuration} />
      </div>
      {date && <ReminderOffer />}
      {hasText && !canSubmit && (
        <p role="status" className="text-sm text-muted-foreground">
          {t(isTask ? "organizer.task_required" : "organizer.event_required")}
        </p>
      )}
    </ItemDialog>
  )
}

const KINDS = [
  { kind: "task", icon: CircleCheck, text: "organizer.kind_task" },
  { kind: "event", icon: Calendar, text: "organizer.kind_event" },
] as const

interface KindSwitchProps {
  kind: "task" | "event"
  onChange: (kind: "task" | "event") => void
}

function KindSwitch({ kind, onChange }: KindSwitchProps) {
  const { t } = useTranslation()
  const isSaving = useContext(SavingContext)
  return (
    <div
      role="radiogroup"
      aria-label={t("organizer.create_kind")}
      aria-readonly={isSaving}
      className="grid grid-cols-2 gap-1 rounded-lg bg-muted p-1"
    >
      {KINDS.map(({ kind: option, icon: Icon, text }) => {
        const isActive = option === kind
        return (
          <label
            key={option}
            data-testid={`kind-${option}`}
            data-active={isActive}
            className={cn(
              "flex min-h-11 cursor-pointer items-center justify-center gap-2 rounded-md text-sm font-medium",
              "has-focus-visible:outline-2 has-focus-visible:outline-ring",
              isActive ? "bg-card shadow-xs" : "text-muted-foreground",
            )}
          >
            <input
              type="radio"
              name="create-kind"
              className="sr-only"
              checked={isActive}
              onChange={() => !isSaving && onChange(option)}
            />
            <Icon aria-hidden className="size-4" />
            {t(text)}
          </label>
        )
      })}
    </div>
  )
}

function DurationField({ value, onChange }: { value: number; onChange: (min: number) => void }) {
  const { t } = useTranslation()
  const isSaving = useContext(SavingContext)
  return (
    <div className="grid gap-1.5">
      <Label htmlFor="create-duration-input">{t("organizer.duration")}</Label>
      <Select
        value={String(value)}
        disabled={isSaving}
        onValueChange={(next) => onChange(Number(next))}
      >
        <SelectTrigger id="create-duration-input" data-testid="create-duration">
          <SelectValue />
        </SelectTrigger>
        <SelectContent>
          {durationChoices(value).map((minutes) => (
            <SelectItem key={minutes} value={String(minutes)}>
              {writtenDuration(minutes, t)}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
    </div>
  )
}
