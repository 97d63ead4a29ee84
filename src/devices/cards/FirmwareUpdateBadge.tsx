import { CircleArrowUp } from "lucide-react"
import type { DeviceRecord } from "@/core/deviceApi"

export function FirmwareUpdateBadge({ device }: { device: DeviceRecord }) {
  const waiting = Object.values(device.fw_components ?? {}).some(
    (component) => component?.update_available,
  )
  if (!waiting) return null
  return (
    <CircleArrowUp
      aria-hidden="true"
      data-testid={`device-fw-update-${device.device_id}`}
      className="size-4 shrink-0 text-leaf"
    />
  )
}
