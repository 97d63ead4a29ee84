import { CalendarDays, Cpu, ImageIcon, Pencil, Settings, Sprout, Trash2 } from "lucide-react"
import type { ReactNode } from "react"
import type { RoomStatusChip } from "@/areas/catalogue"
import { AreaConnectionsButton } from "@/areas/dialogs"
import { RoomPlanPreview, readTelemetryReference, SimpleRoomTile } from "@/areas/stage"
import { Button, cn, Menu, MenuContent, MenuItem, MenuTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { LocalRoom } from "@/places/runtime"
import { StatusChip } from "./StatusChip"

interface RoomCardViewProps {
  room: LocalRoom
  statusBorderClass: string
  chips: RoomStatusChip[]
  /** Null while nobody knows them. */
  roomDevices: readonly LocalDevice[] | null
  onOpenRename: () => void
  onOpenBackground: () => void
  onOpenDelete: () => void
  onEnterRoom: (roomId: string) => void
  onEnterRoom3d?: (roomId: string) => void
  isRoom3dAvailable?: boolean
}

const NO_DEVICES: LocalDevice[] = []

export function RoomCardView({
  room,
  statusBorderClass,
  chips,
  roomDevices,
  onEnterRoom,
  onEnterRoom3d,
  isRoom3dAvailable = false,
  ...menu
}: RoomCardViewProps) {
  const { t } = useTranslation()
  const isSimple = room.mode === "simple"
  const decorations = room.layout.decorations.filter(
    ({ catalogItemId }) => !readTelemetryReference(catalogItemId),
  ).length
  const devices = roomDevices ?? NO_DEVICES
  return (
    <article
      data-testid={`room-card-${room.room_id}`}
      data-room-id={room.room_id}
      className={cn(
        "room-card flex flex-col overflow-hidden rounded-2xl bg-card",
        statusBorderClass,
      )}
    >
      {isSimple ? (
        <SimpleRoomTile icon={room.icon} devices={devices} className="aspect-[16/10]" />
      ) : (
        <RoomPlanPreview
          layout={room.layout}
          backgroundImage={room.background_image}
          devices={devices}
          className="aspect-[16/10]"
        />
      )}
      <div className="flex flex-1 flex-col gap-2 p-4 pt-1.5">
        <div className="flex items-center">
          <h2
            data-testid="room-card-name"
            className="line-clamp-2 min-w-0 flex-1 leading-tight font-semibold break-words"
          >
            {room.name}
          </h2>
          <AreaConnectionsButton
            roomId={room.room_id}
            roomLabel={room.name}
            devices={roomDevices}
          />
          <RoomCardMenu {...menu} hasBackground={!isSimple} />
        </div>
        <div className="tabular flex flex-1 flex-wrap content-start items-center gap-1.5 text-xs">
          {devices.length > 0 && <Fact icon={<Cpu aria-hidden />}>{devices.length}</Fact>}
          {decorations > 0 && (
            <Fact icon={<Sprout aria-hidden />} testId="room-card-chip-decos">
              {decorations}
            </Fact>
          )}
          {room.start_date && (
            <Fact icon={<CalendarDays aria-hidden />} testId="room-card-chip-date">
              {room.start_date.slice(0, 7)}
            </Fact>
          )}
          {chips.map(({ kind, value, labelKey }) => (
            <StatusChip
              key={kind}
              kind={kind}
              value={value}
              label={t(labelKey, { count: value })}
            />
          ))}
        </div>
        <div className="mt-2 flex gap-2">
          <Button
            variant="secondary"
            className="flex-1"
            data-testid="room-card-enter-canvas"
            onClick={() => onEnterRoom(room.room_id)}
          >
            {isSimple
              ? t("rooms.simple_enter", "Ver equipos")
              : t("rooms.enter_canvas", "Ver sala virtual")}
          </Button>
          {onEnterRoom3d && (
            <Button
              variant="outline"
              disabled={!isRoom3dAvailable}
              data-testid="room-card-enter-3d"
              onClick={() => onEnterRoom3d(room.room_id)}
            >
              {t("rooms.view_3d", "Ver 3D")}
            </Button>
          )}
        </div>
      </div>
    </article>
  )
}

interface FactProps {
  icon: ReactNode
  testId?: string
  children: ReactNode
}

function Fact({ icon, testId, children }: FactProps) {
  return (
    <span
      data-testid={testId}
      className="inline-flex h-6 items-center gap-1 rounded-full bg-muted px-2.5 font-medium text-muted-foreground [&_svg]:size-3.5"
    >
      {icon}
      {children}
    </span>
  )
}

interface RoomCardMenuProps
  extends Pick<RoomCardViewProps, "onOpenRename" | "onOpenBackground" | "onOpenDelete"> {
  hasBackground: boolean
}

function RoomCardMenu(props: RoomCardMenuProps) {
  const { t } = useTranslation()
  return (
    <Menu>
      <MenuTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          className="-mr-2"
          data-testid="room-card-settings"
          aria-label={t("nav.settings")}
        >
          <Settings aria-hidden />
        </Button>
      </MenuTrigger>
      <MenuContent>
        <MenuItem onSelect={props.onOpenRename}>
          <Pencil aria-hidden />
          {t("rooms.rename_action", "Renombrar")}
        </MenuItem>
        {props.hasBackground && (
          <MenuItem onSelect={props.onOpenBackground} data-testid="room-card-background-photo">
            <ImageIcon aria-hidden />
            {t("rooms.background_photo_action", "Foto de fondo")}
          </MenuItem>
        )}
        <MenuItem destructive onSelect={props.onOpenDelete}>
          <Trash2 aria-hidden />
          {t("rooms.delete_action", "Eliminar")}
        </MenuItem>
      </MenuContent>
    </Menu>
  )
}
