import { Handle, type NodeProps, Position } from "@xyflow/react"
import { memo } from "react"
import { cn } from "@/core/ui"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import type { DeviceNodeType } from "../model/canvasNodes"
import { useCanvasDeviceFreshness } from "../telemetry/CanvasTelemetry"

export const DeviceNode = memo(function DeviceNode({ data }: NodeProps<DeviceNodeType>) {
  const { name, status, deviceId, dashboard_id } = data
  const { offline, stale } = useCanvasDeviceFreshness(deviceId)
  const isSilent = offline || stale
  const isLive = status === "online" && !isSilent
  const picture = resolveDeviceImageUrl(dashboard_id)
  const Fallback = resolveDeviceFallbackIcon(data)
  return (
    <div data-testid="room-device-node" className="plan-thing relative size-full">
      <Handle type="target" position={Position.Top} className="plan-handle" />
      {picture ? (
        <img
          src={picture}
          alt={name}
          draggable={false}
          className={cn(
            "plan-shadow size-full object-contain",
            !isLive && "opacity-70 grayscale-60",
          )}
        />
      ) : (
        <div
          role="img"
          aria-label={name}
          className={cn(
            "flex size-full items-center justify-center rounded-2xl border-2 bg-card",
            isLive ? "border-leaf text-leaf" : "text-muted-foreground opacity-70",
          )}
        >
          <Fallback aria-hidden className="size-1/2" />
        </div>
      )}
      <span
        title={name}
        className={cn(
          "absolute -top-1 -right-1 size-4 rounded-full border-2 border-card",
          isLive ? "bg-leaf" : isSilent ? "bg-danger" : "bg-muted-foreground",
        )}
      />
      <Handle type="source" position={Position.Bottom} className="plan-handle" />
    </div>
  )
})
