import { memo } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { cn } from "@/core/ui"
import { DeviceIcon, resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import type { AreaIcon } from "@/places/database"
import { AreaIconGlyph } from "./AreaIconGlyph"
import "./plan.css"

interface SimpleRoomTileProps {
  icon: AreaIcon | null
  devices: readonly DeviceRecord[]
  className?: string
}

const SHOWN_DEVICES = 4

/** The picture of an area without a plan. */
export const SimpleRoomTile = memo(function SimpleRoomTile({
  icon,
  devices,
  className,
}: SimpleRoomTileProps) {
  const more = devices.length - SHOWN_DEVICES
  return (
    <div
      data-testid="simple-room-tile"
      className={cn(
        "simple-room flex items-center justify-center bg-accent text-accent-foreground",
        className,
      )}
    >
      <div className="simple-room-content">
        <AreaIconGlyph icon={icon} className="size-14" strokeWidth={1.5} />
        {devices.length > 0 && (
          <div className="flex items-center gap-1.5">
            {devices.slice(0, SHOWN_DEVICES).map((device) => (
              <DeviceIcon
                key={device.device_id}
                imageUrl={resolveDeviceImageUrl(device.dashboard_id)}
                FallbackIcon={resolveDeviceFallbackIcon(device)}
                status={device.status}
                size="sm"
                className="bg-card"
              />
            ))}
            {more > 0 && <span className="tabular px-1 text-sm font-semibold">+{more}</span>}
          </div>
        )}
      </div>
    </div>
  )
})
