import { serviceNow } from "@/core/clock"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerEventView, OrganizerTaskView } from "@/organizer/items/queries"
import { BoardRow } from "./BoardTile"
import type { BoardAlarm } from "./model/alarms"
import { useBoardWhen } from "./useBoardWhen"

const SEVERITY_DOTS = new Map([
  ["critical", "bg-rose-500"],
  ["high", "bg-rose-500"],
  ["medium", "bg-amber-500"],
])

export function AlarmRow({ alarm, onClick }: { alarm: BoardAlarm; onClick?: () => void }) {
  const { t } = useTranslation()
  const when = useBoardWhen(serviceNow)
  const dot = SEVERITY_DOTS.get(alarm.severity ?? "") ?? "bg-muted-foreground"
  return (
    <BoardRow
      testId={`area-board-alarm-${alarm.id}`}
      leading={<span aria-hidden className={cn("size-2 shrink-0 rounded-full", dot)} />}
      text={`${alarm.message || t("alarms.alarm", "Alarma")} · ${alarm.deviceName}`}
      when={when(alarm.triggeredAt, true)}
      onClick={onClick}
    />
  )
}

interface ItemRowProps<Item> {
  item: Item
  onOpen: (itemId: string) => void
}

export function TaskRow({ item: task, onOpen }: ItemRowProps<OrganizerTaskView>) {
  const when = useBoardWhen()
  return (
    <BoardRow
      testId={`area-board-task-${task.task_id}`}
      leading={<span aria-hidden className="size-4 shrink-0 rounded-sm border-2 border-input" />}
      text={task.name}
      when={when(task.due_date)}
      onClick={() => onOpen(task.task_id)}
    />
  )
}

export function EventRow({ item: event, onOpen }: ItemRowProps<OrganizerEventView>) {
  const when = useBoardWhen()
  return (
    <BoardRow
      testId={`area-board-event-${event.event_id}`}
      text={event.description}
      when={when(event.date)}
      onClick={() => onOpen(event.event_id)}
    />
  )
}
