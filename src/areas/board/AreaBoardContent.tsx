/*
 * Lays out the board's tiles, device cards, list sheet and alarm sheet for one area.
 * useAreaBoardData supplies live devices, alarms, tasks and events; useAreaOrganizer supplies the
 * actions and overlays for organizer items. Two pieces of local state decide which list and which
 * alarm are open, and the handlers close the list before opening something else. Device cards
 * combine the account's records with the live views, so they depend on both sources.
 */
import { Cpu } from "lucide-react"
import { useMemo, useState } from "react"
import { ReadView } from "@/core/reads"
import { Button, EmptyState } from "@/core/ui"
import { DeviceAlarmsSheet, hasAlarmConfig } from "@/devices/alarms"
import { useTranslation } from "@/i18n"
import type { DeviceView } from "@/live/views"
import type { AreaBoardProps } from "./AreaBoard"
import { AreaLists, type BoardList } from "./AreaLists"
import { BoardDeviceCard } from "./BoardDeviceCard"
import { AlarmsTile, EventsTile, RoutinesTile, TasksTile } from "./BoardTiles"
import { type BoardAlarm, boardStatus } from "./model/alarms"
import { areaDeviceViews } from "./model/deviceCards"
import { useAreaBoardData } from "./useAreaBoardData"
import { useAreaOrganizer } from "./useAreaOrganizer"

interface AreaBoardContentProps extends Pick<AreaBoardProps, "room" | "devices" | "viewer"> {
  /**
   * The board passes its edit toggle. This content is mounted only while editing is off, so
   * calling it always switches to the assignment panel.
   */
  onChooseDevices: () => void
}

/** Starts anew after each choice of devices: another set asks other questions. */
export function AreaBoardContent(props: AreaBoardContentProps) {
  const { room, devices, viewer, onChooseDevices } = props
  const data = useAreaBoardData(room.room_id)
  const organizer = useAreaOrganizer(room.room_id, data)
  const [list, setList] = useState<BoardList | null>(null)
  // Holds the alarm itself, not just its id, because the sheet takes the device's id and name from
  // it even when no live view matches.
  const [openAlarm, setOpenAlarm] = useState<BoardAlarm | null>(null)
  // Until the records are known, an empty list goes in. The memo recomputes when the records, the
  // live views or the area change.
  const cards = useMemo(
    () => areaDeviceViews(devices.kind === "known" ? devices.data : [], data.devices, room.room_id),
    [devices, data.devices, room.room_id],
  )
  // A null cardCount means the records are not known, which boardStatus must be able to tell from
  // an area with 0 cards.
  const status = boardStatus({
    cardCount: devices.kind === "known" || devices.kind === "none" ? cards.length : null,
    viewCount: data.devices.length,
    alarmsStatus: data.alarmsStatus,
    devicesLoading: data.devicesLoading,
    devicesError: data.devicesError,
  })
  // Looked up on each render, so the configuration check follows the current live data. It is
  // undefined when the alarm's device is not among the live views.
  const alarmed = data.devices.find(({ device }) => device.id === openAlarm?.deviceId)
  // Shared by the tile and the list. Closing the list first keeps two sheets from being open on
  // top of each other.
  const showAlarm = (alarm: BoardAlarm) => {
    setList(null)
    setOpenAlarm(alarm)
  }

  return (
    <>
      {viewer?.(data.devices)}
      <div
        data-testid="area-board-tiles"
        className="grid grid-cols-[repeat(auto-fit,minmax(max(8.5rem,34%),1fr))] gap-3"
      >
        <AlarmsTile
          alarms={data.alarms}
          hiddenCount={data.alarmsHidden}
          status={status}
          onOpenList={() => setList("alarms")}
          onOpenAlarm={showAlarm}
        />
        <TasksTile
          read={data.tasks}
          onOpenList={() => setList("tasks")}
          onOpenItem={organizer.openItem}
        />
        <EventsTile
          read={data.events}
          onOpenList={() => setList("events")}
          onOpenItem={organizer.openItem}
        />
        <RoutinesTile />
      </div>
      <AreaDevices
        devices={devices}
        cards={cards}
        alarms={data.alarms}
        onChooseDevices={onChooseDevices}
      />
      <AreaLists
        roomName={room.name}
        list={list}
        onClose={() => setList(null)}
        alarms={data.alarms}
        hiddenCount={data.alarmsHidden}
        tasks={data.tasks}
        events={data.events}
        onOpenItem={(itemId) => {
          // The list gives way to the item, as it does for an alarm.
          setList(null)
          organizer.openItem(itemId)
        }}
        onAdd={() => {
          // Tasks and events both come through here, and startCreating is not told which list was
          // open.
          setList(null)
          organizer.startCreating()
        }}
        onOpenAlarm={showAlarm}
      />
      {organizer.overlays}
      <DeviceAlarmsSheet
        deviceId={openAlarm?.deviceId ?? null}
        deviceName={openAlarm?.deviceName ?? ""}
        showAlarmConfig={hasAlarmConfig(alarmed?.device)}
        open={openAlarm !== null}
        onOpenChange={(open) => !open && setOpenAlarm(null)}
      />
    </>
  )
}

interface AreaDevicesProps extends Pick<AreaBoardProps, "devices"> {
  cards: readonly DeviceView[]
  alarms: readonly BoardAlarm[]
  onChooseDevices: () => void
}

/**
 * Reaches the empty state in two ways: ReadView shows it when the account has no devices, and the
 * inner check shows it when the account has some but none yields a card here. With five devices
 * all in other areas, the second case applies.
 */
function AreaDevices({ devices, cards, alarms, onChooseDevices }: AreaDevicesProps) {
  const { t } = useTranslation()
  // A set, so that several alarms of one device count once and each card needs a single lookup. A
  // view without a device id is never marked as alarmed.
  const alarmed = new Set(alarms.map((alarm) => alarm.deviceId))
  const none = (
    <EmptyState
      data-testid="area-board-no-devices"
      className="border border-dashed"
      icon={<Cpu aria-hidden />}
      title={t("rooms.simple_empty_title", "Esta Área aún no tiene equipos")}
      description={t("rooms.simple_empty_desc")}
      action={
        <Button onClick={onChooseDevices}>
          {t("rooms.simple_edit_devices", "Elegir equipos")}
        </Button>
      }
    />
  )
  return (
    <section className="grid gap-3">
      <h2 className="font-semibold">{t("areas.board.devices", "Equipos")}</h2>
      <ReadView read={devices} failure={t("inventory.load_error")} empty={none}>
        {() =>
          cards.length === 0 ? (
            none
          ) : (
            <div
              data-testid="area-board-devices"
              className="grid grid-cols-[repeat(auto-fill,minmax(max(8.5rem,34%),1fr))] gap-3 md:grid-cols-3"
            >
              {cards.map((view) => (
                <BoardDeviceCard
                  key={view.uuid}
                  view={view}
                  hasAlarm={Boolean(view.device.id && alarmed.has(view.device.id))}
                />
              ))}
            </div>
          )
        }
      </ReadView>
    </section>
  )
}
