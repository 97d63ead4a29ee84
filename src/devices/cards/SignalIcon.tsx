import { Signal } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { DeviceStatus } from "@/live/records"

export function SignalIcon({ status }: { status: DeviceStatus }) {
  const { t } = useTranslation()
  const label = {
    online: t("dashboard.status_online"),
    offline: t("dashboard.status_offline"),
    critical: t("inventory.alerts"),
  }[status]
  return (
    <Signal
      role="img"
      aria-label={label}
      className={cn("size-4 shrink-0", status === "online" ? "text-leaf" : "text-danger")}
    />
  )
}
