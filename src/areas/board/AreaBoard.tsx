import { type ReactNode, useState } from "react"
import type { LocalRoom } from "@/areas/runtime"
import { SAFE_AREA_BOTTOM, SAFE_AREA_LEFT, SAFE_AREA_RIGHT, SAFE_AREA_TOP } from "@/areas/stage"
import { isNativeRuntime } from "@/core/platform"
import type { DeviceView } from "@/devices/live"
import type { LocalDevice } from "@/devices/records"
import { AreaBoardContent } from "./AreaBoardContent"

export interface AreaBoardProps {
  room: LocalRoom
  /** All devices of the account. */
  devices: readonly LocalDevice[]
  onBack: () => void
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

export function AreaBoard({ onDevicesChanged, ...board }: AreaBoardProps) {
  const [editing, setEditing] = useState(false)
  // Another set of devices asks other questions: the content starts anew for it.
  const [deviceSet, setDeviceSet] = useState(0)
  return (
    <div
      data-testid="area-board-screen"
      className="z-drawer fixed inset-0 overflow-y-auto overscroll-contain bg-background"
      style={isNativeRuntime() ? SAFE_PADDING : undefined}
    >
      <AreaBoardContent
        key={deviceSet}
        {...board}
        editing={editing}
        onToggleEdit={() => setEditing(!editing)}
        onDevicesChanged={() => {
          onDevicesChanged()
          setDeviceSet((count) => count + 1)
        }}
      />
    </div>
  )
}
