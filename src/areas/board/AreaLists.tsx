/*
 * Shows the full list behind one of the board's tiles in a sheet: alarms, tasks or events. The
 * parent owns the choice through the list prop, and the sheet is open exactly while that is not
 * null. Tasks and events come as reads with their own failure and empty texts, whereas alarms
 * arrive as a plain array with a separate hidden count. Rows report clicks upwards, and the parent
 * closes the sheet before it opens the item.
 */
import { Plus } from "lucide-react"
import { type Read, ReadView } from "@/core/reads"
import { Button, Dialog, DialogDescription, DialogTitle, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerEventView, OrganizerTaskView } from "@/organizer/items/queries"
import { AlarmRow, EventRow, TaskRow } from "./boardRows"
import { alarmKey, type BoardAlarm, newestAlarmKeys } from "./model/alarms"

/**
 * A new kind also needs a title and a branch in the sheet's body; the compiler asks only for the
 * title.
 */
export type BoardList = "alarms" | "tasks" | "events"

interface AreaListsProps {
  roomName: string
  list: BoardList | null
  onClose: () => void
  alarms: readonly BoardAlarm[]
  /**
   * Alarms that are not in the array; their number is told below the rows.
   */
  hiddenCount: number
  tasks: Read<OrganizerTaskView[]>
  events: Read<OrganizerEventView[]>
  onOpenItem: (itemId: string) => void
  /**
   * Offered for tasks and events only. It takes no argument, so the parent does not learn which
   * list was open.
   */
  onAdd: () => void
  onOpenAlarm: (alarm: BoardAlarm) => void
}

/** The sheet with everything of one kind that concerns the area. */
export function AreaLists({ roomName, list, onClose, ...items }: AreaListsProps) {
  const { t } = useTranslation()
  // Typed by BoardList, so leaving out a kind is a type error.
  const titles: Record<BoardList, string> = {
    alarms: t("alarms.title", "Alarmas"),
    tasks: t("organizer.tabs.tasks", "Tareas"),
    events: t("organizer.tabs.events", "Eventos"),
  }
  // Closing only asks the parent: the sheet stays open until list becomes null. A change to open
  // is ignored, because a tile's click opens it by setting list.
  return (
    <Dialog open={list !== null} onOpenChange={(open) => !open && onClose()}>
      <SheetContent data-testid="area-board-list">
        <div className="pr-8">
          <DialogTitle>{list && titles[list]}</DialogTitle>
          <DialogDescription className="mt-1.5">{roomName}</DialogDescription>
        </div>
        <div className="flex flex-col">
          {list === "alarms" && <AlarmList {...items} />}
          {list === "tasks" && (
            <ReadView
              read={items.tasks}
              failure={t("organizer.read_error")}
              empty={<p>{t("areas.board.no_tasks", "Sin tareas")}</p>}
            >
              {(tasks) =>
                tasks.map((task) => (
                  <TaskRow key={task.task_id} item={task} onOpen={items.onOpenItem} />
                ))
              }
            </ReadView>
          )}
          {list === "events" && (
            <ReadView
              read={items.events}
              failure={t("organizer.read_error")}
              empty={<p>{t("areas.board.no_events", "Sin eventos")}</p>}
            >
              {(events) =>
                events.map((event) => (
                  <EventRow key={event.event_id} item={event} onOpen={items.onOpenItem} />
                ))
              }
            </ReadView>
          )}
          {(list === "tasks" || list === "events") && (
            <Button
              variant="outline"
              data-testid="area-board-list-add"
              onClick={items.onAdd}
              className="mt-4 self-start"
            >
              <Plus aria-hidden />
              {t("organizer.timeline_columns_add", "Añadir")}
            </Button>
          )}
        </div>
      </SheetContent>
    </Dialog>
  )
}

type AlarmListProps = Pick<AreaListsProps, "alarms" | "hiddenCount" | "onOpenAlarm">

function AlarmList({ alarms, hiddenCount, onOpenAlarm }: AlarmListProps) {
  const { t } = useTranslation()
  // Only alarms whose key is in this set get a click handler; the other rows are shown without
  // one. The lookup must build its keys with alarmKey, as the set holds keys and not alarms.
  const newest = newestAlarmKeys(alarms)
  // The empty text looks at the array alone: with no alarms and a hiddenCount of 2, both texts
  // appear.
  return (
    <>
      {alarms.length === 0 && <p>{t("areas.board.no_alarms", "Sin alarmas")}</p>}
      {alarms.map((alarm) => (
        <AlarmRow
          key={alarmKey(alarm)}
          alarm={alarm}
          onClick={newest.has(alarmKey(alarm)) ? () => onOpenAlarm(alarm) : undefined}
        />
      ))}
      {hiddenCount > 0 && (
        <p data-testid="area-board-list-hidden-alarms" className="pt-3 text-muted-foreground">
          {t("areas.board.hidden_alarms", { count: hiddenCount })}
        </p>
      )}
    </>
  )
}
