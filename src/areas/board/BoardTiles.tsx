import { WifiOff } from "lucide-react"
import type { ReactNode } from "react"
import type { Read } from "@/core/reads"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerEventView, OrganizerTaskView } from "@/organizer/items/queries"
import { BoardNote, BoardTile, MoreLink } from "./BoardTile"
import { AlarmRow, EventRow, TaskRow } from "./boardRows"
import type { BoardAlarm, BoardStatus } from "./model/alarms"

const SHOWN_ROWS = 2

interface AlarmsTileProps {
  alarms: readonly BoardAlarm[]
  hiddenCount: number
  status: BoardStatus
  onOpenList: () => void
  onOpenAlarm: (alarm: BoardAlarm) => void
}

export function AlarmsTile(props: AlarmsTileProps) {
  const { alarms, hiddenCount, status, onOpenList, onOpenAlarm } = props
  const { t } = useTranslation()
  const isKnown = status === "ready" || status === "partial"
  const total = alarms.length + hiddenCount
  // What was known before the connection went is still the best there is.
  const isListed = isKnown || (status === "offline" && total > 0)
  return (
    <BoardTile
      testId="area-board-alarms"
      label={t("alarms.title", "Alarmas")}
      square="bg-rose-500"
      count={isKnown ? total : undefined}
      ring={isListed && total > 0 ? "bad" : "none"}
      onOpen={isListed ? onOpenList : undefined}
    >
      {status === "offline" && (
        <BoardNote testId="area-board-alarms-offline">
          <WifiOff aria-hidden className="size-4" />
          {t("dashboard.status_offline", "Sin conexión")}
        </BoardNote>
      )}
      {status === "loading" && <LoadingNote testId="area-board-alarms-loading" />}
      {(status === "idle" || (isKnown && total === 0)) && (
        <BoardNote testId="area-board-alarms-empty">
          {t("areas.board.no_alarms", "Sin alarmas")}
        </BoardNote>
      )}
      {isListed &&
        alarms
          .slice(0, SHOWN_ROWS)
          .map((alarm) => (
            <AlarmRow
              key={`${alarm.deviceId}:${alarm.id}`}
              alarm={alarm}
              onClick={() => onOpenAlarm(alarm)}
            />
          ))}
      {isListed && total > SHOWN_ROWS && (
        <MoreLink testId="area-board-alarms-more" count={total - SHOWN_ROWS} onClick={onOpenList} />
      )}
      {status === "partial" && (
        <BoardNote testId="area-board-alarms-partial">
          {t("areas.board.partial", "Algún equipo no respondió")}
        </BoardNote>
      )}
    </BoardTile>
  )
}

function LoadingNote({ testId }: { testId: string }) {
  const { t } = useTranslation()
  return (
    <BoardNote testId={testId}>
      <Spinner className="size-4" />
      {t("common.loading", "Cargando...")}
    </BoardNote>
  )
}

interface OrganizerTileProps<Item> {
  read: Read<Item[]>
  onOpenList: () => void
  onOpenItem: (itemId: string) => void
}

export function TasksTile({ onOpenItem, ...tile }: OrganizerTileProps<OrganizerTaskView>) {
  const { t } = useTranslation()
  return (
    <ItemsTile
      {...tile}
      testId="area-board-tasks"
      label={t("organizer.tabs.tasks", "Tareas")}
      square="bg-emerald-500"
      emptyText={t("areas.board.no_tasks", "Sin tareas")}
      row={(task) => <TaskRow key={task.task_id} item={task} onOpen={onOpenItem} />}
    />
  )
}

export function EventsTile({ onOpenItem, ...tile }: OrganizerTileProps<OrganizerEventView>) {
  const { t } = useTranslation()
  return (
    <ItemsTile
      {...tile}
      testId="area-board-events"
      label={t("organizer.tabs.events", "Eventos")}
      square="bg-amber-500"
      emptyText={t("areas.board.no_events", "Sin eventos")}
      row={(event) => <EventRow key={event.event_id} item={event} onOpen={onOpenItem} />}
    />
  )
}

interface ItemsTileProps<Item> {
  read: Read<Item[]>
  onOpenList: () => void
  testId: string
  label: string
  square: string
  emptyText: string
  row: (item: Item) => ReactNode
}

function ItemsTile<Item>({ read, onOpenList, emptyText, row, ...tile }: ItemsTileProps<Item>) {
  const { t } = useTranslation()
  const items = read.kind === "known" ? read.data : []
  const isKnown = read.kind === "known" || read.kind === "none"
  return (
    <BoardTile {...tile} count={isKnown ? items.length : undefined} onOpen={onOpenList}>
      {read.kind === "unknown" && <LoadingNote testId={`${tile.testId}-loading`} />}
      {read.kind === "none" && <BoardNote testId={`${tile.testId}-empty`}>{emptyText}</BoardNote>}
      {read.kind === "failed" && (
        <BoardNote testId={`${tile.testId}-failed`}>{t("organizer.read_error")}</BoardNote>
      )}
      {items.slice(0, SHOWN_ROWS).map(row)}
      {items.length > SHOWN_ROWS && (
        <MoreLink
          testId={`${tile.testId}-more`}
          count={items.length - SHOWN_ROWS}
          onClick={onOpenList}
        />
      )}
    </BoardTile>
  )
}

export function RoutinesTile() {
  const { t } = useTranslation()
  return (
    <BoardTile
      testId="area-board-routines"
      label={t("areas.board.routines", "Rutinas")}
      square="bg-violet-500"
      dimmed
    >
      <BoardNote testId="area-board-routines-soon">
        {t("rooms.mode_coming_soon", "Próximamente")}
      </BoardNote>
    </BoardTile>
  )
}
