import { type FormEvent, memo, useMemo, useState } from "react"
import { toast } from "sonner"
import { ROOM_STATUS_BORDER, roomAggregateStatus, roomStatusChips } from "@/areas/catalogue"
import { DeleteRoomDialog, RenameRoomDialog, RoomBackgroundDialog } from "@/areas/dialogs"
import { useUnsaved } from "@/core/navigation"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { RoomPatch } from "@/places/database"
import type { LocalRoom } from "@/places/runtime"
import { RoomCardView } from "./RoomCardView"

export interface RoomCardActions {
  onUpdate: (roomId: string, patch: RoomPatch) => Promise<unknown>
  onDelete: (roomId: string) => Promise<unknown>
  onEnterRoom: (roomId: string) => void
  onEnterRoom3d?: (roomId: string) => void
  isRoom3dAvailable?: (roomId: string) => boolean
  onSetBackgroundImage: (roomId: string, file: File) => Promise<boolean>
  onRemoveBackgroundImage: (roomId: string) => Promise<boolean>
  isUpdatingBackgroundImage: boolean
}

interface RoomCardProps extends RoomCardActions {
  room: LocalRoom
  /** The devices of the area; null while nobody knows them. */
  devices: readonly LocalDevice[] | null
}

type OpenDialog = "rename" | "delete" | "background" | null

export const RoomCard = memo(function RoomCard({ room, devices, ...actions }: RoomCardProps) {
  const [dialog, setDialog] = useState<OpenDialog>(null)
  const chips = useMemo(() => roomStatusChips(devices), [devices])
  const dialogProps = (name: OpenDialog) => ({
    open: dialog === name,
    onOpenChange: (open: boolean) => setDialog(open ? name : null),
  })
  return (
    <>
      <RoomCardView
        room={room}
        statusBorderClass={ROOM_STATUS_BORDER[roomAggregateStatus(devices)]}
        chips={chips}
        roomDevices={devices}
        onOpenRename={() => setDialog("rename")}
        onOpenBackground={() => setDialog("background")}
        onOpenDelete={() => setDialog("delete")}
        onEnterRoom={actions.onEnterRoom}
        onEnterRoom3d={actions.onEnterRoom3d}
        isRoom3dAvailable={actions.isRoom3dAvailable?.(room.room_id)}
      />
      <RenameRoom room={room} onUpdate={actions.onUpdate} {...dialogProps("rename")} />
      <DeleteRoomDialog
        {...dialogProps("delete")}
        roomName={room.name}
        onConfirm={() => actions.onDelete(room.room_id)}
      />
      <RoomBackgroundDialog
        {...dialogProps("background")}
        roomName={room.name}
        backgroundImage={room.background_image}
        onSubmit={(file) => actions.onSetBackgroundImage(room.room_id, file)}
        onRemove={() => actions.onRemoveBackgroundImage(room.room_id)}
        isPending={actions.isUpdatingBackgroundImage}
      />
    </>
  )
})

interface RenameRoomProps extends Pick<RoomCardActions, "onUpdate"> {
  room: LocalRoom
  open: boolean
  onOpenChange: (open: boolean) => void
}

function RenameRoom({ room, onUpdate, open, onOpenChange }: RenameRoomProps) {
  const { t } = useTranslation()
  const storedDate = room.start_date.slice(0, 10)
  // Only what was typed: another window may change the rest meanwhile.
  const [draft, setDraft] = useState<{ name?: string; date?: string }>({})
  const { name = room.name, date = storedDate } = draft
  useUnsaved(open && (name !== room.name || date !== storedDate))
  const change = (isOpen: boolean) => {
    setDraft({})
    onOpenChange(isOpen)
  }
  const submit = async (event: FormEvent) => {
    event.preventDefault()
    const patch: RoomPatch = {}
    if (name.trim() && name.trim() !== room.name) patch.name = name.trim()
    if (date && date !== storedDate) patch.start_date = date
    try {
      if (Object.keys(patch).length > 0) await onUpdate(room.room_id, patch)
      change(false)
    } catch {
      toast.error(t("areas.write_blocked"))
    }
  }
  return (
    <RenameRoomDialog
      open={open}
      onOpenChange={change}
      name={name}
      onNameChange={(next) => setDraft({ ...draft, name: next })}
      startDate={date}
      onStartDateChange={(next) => setDraft({ ...draft, date: next })}
      onSubmit={submit}
    />
  )
}
