/*
 * Shows one area as a full-screen board with a header above either its content or the panel for
 * choosing devices. The editing flag lives here: the header's button and the content's request to
 * choose devices both flip it. The device read is handed down whole, so the parts below can tell
 * loading and failure from an empty account.
 */
import { type ReactNode, useState } from "react"
import { SAFE_AREA_BOTTOM, SAFE_AREA_LEFT, SAFE_AREA_RIGHT, SAFE_AREA_TOP } from "@/areas/stage"
import { isNativeRuntime } from "@/core/platform"
import type { Read } from "@/core/reads"
import type { LocalDevice } from "@/live/records"
import type { DeviceView } from "@/live/views"
import type { LocalRoom } from "@/places/runtime"
import { AreaBoardContent } from "./AreaBoardContent"
import { AreaBoardHeader } from "./AreaBoardHeader"
import { AssignDevicesPanel } from "./AssignDevicesPanel"

export interface AreaBoardProps {
  room: LocalRoom
  /** All devices of the account. */
  devices: Read<LocalDevice[]>
  onBack: () => void
  /**
   * Handed to the assignment panel, which calls it after a change was written and its links were
   * read again.
   */
  onDevicesChanged: () => void
  /** The picture of the area, given its live devices. */
  viewer?: (views: readonly DeviceView[]) => ReactNode
}

const SAFE_PADDING = {
  paddingTop: SAFE_AREA_TOP,
  paddingBottom: `calc(0.75rem + ${SAFE_AREA_BOTTOM})`,
  paddingLeft: SAFE_AREA_LEFT,
  paddingRight: SAFE_AREA_RIGHT,
}

export function AreaBoard({ room, devices, onBack, onDevicesChanged, viewer }: AreaBoardProps) {
  const [editing, setEditing] = useState(false)
  const toggleEdit = () => setEditing(!editing)
  // The kind "none" is an answer too: the header then shows 0, while an unsettled or failed read
  // gives null and no count.
  const isKnown = devices.kind === "known" || devices.kind === "none"
  // Counted from the room_id in the device records, not from the links the panel reads.
  const own =
    devices.kind === "known" ? devices.data.filter((one) => one.room_id === room.room_id) : []
  return (
    <div
      data-testid="area-board-screen"
      className="z-drawer fixed inset-0 overflow-y-auto overscroll-contain bg-background"
      style={isNativeRuntime() ? SAFE_PADDING : undefined}
    >
      <div className="mx-auto flex min-h-full max-w-5xl flex-col gap-4 px-4 pb-8">
        <AreaBoardHeader
          room={room}
          deviceCount={isKnown ? own.length : null}
          editing={editing}
          onBack={onBack}
          onToggleEdit={toggleEdit}
        />
        {editing ? (
          <AssignDevicesPanel
            roomId={room.room_id}
            devices={devices}
            onChanged={onDevicesChanged}
          />
        ) : (
          <AreaBoardContent
            room={room}
            devices={devices}
            viewer={viewer}
            onChooseDevices={toggleEdit}
          />
        )}
      </div>
    </div>
  )
}
