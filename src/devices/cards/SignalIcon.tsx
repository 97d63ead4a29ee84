import { Signal } from "lucide-react"
import { cn } from "@/core/ui"
import type { DeviceStatus } from "@/devices/records"

export function SignalIcon({ status }: { status: DeviceStatus }) {
  return (
    <Signal
      aria-hidden="true"
      className={cn("size-4 shrink-0", status === "online" ? "text-leaf" : "text-danger")}
    />
  )
}
