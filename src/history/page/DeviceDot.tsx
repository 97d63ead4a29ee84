import { cn } from "@/core/ui"
import { getDeviceStatus } from "@/live/records"
import type { HistoryDevice } from "./model/areaGroups"

interface DeviceDotProps {
  devices: readonly HistoryDevice[]
  className?: string
}

/** Green while at least one of the devices is online and well; grey when nobody knows. */
export function DeviceDot({ devices, className }: DeviceDotProps) {
  const isUnknown = devices.some(({ record }) => record.status === "unknown")
  const isOnline = devices.some(({ record }) => getDeviceStatus(record) === "online")
  return (
    <span
      aria-hidden="true"
      className={cn(
        "size-2 shrink-0 rounded-full",
        isUnknown ? "bg-muted-foreground" : isOnline ? "bg-leaf" : "bg-danger",
        className,
      )}
    />
  )
}
