import { type QueryClient, useQueryClient } from "@tanstack/react-query"
import type { LucideIcon } from "lucide-react"
import { memo } from "react"
import { toast } from "sonner"
import { type DeviceRecord, dashboardIdOf, deviceListQuery } from "@/core/deviceApi"
import { hasNetwork } from "@/core/platform"
import { useTranslation } from "@/i18n"
import type { DeviceStatus } from "@/live/records"
import type { DeviceView } from "@/live/views"
import { DeviceGridCard } from "./DeviceGridCard"
import { DeviceListCard } from "./DeviceListCard"
import { cardState } from "./model/cardState"
import { typeLabelOf } from "./model/deviceType"

export interface DeviceCardProps {
  device: DeviceRecord
  /** The area's name, or that there is none. */
  roomName?: string
  iconSrc?: string
  FallbackIcon: LucideIcon
  variant?: "grid" | "list"
  /** Of the grid only: comes into sight by itself. */
  isNew?: boolean
  liveView?: DeviceView
  onDashboard: (device: DeviceRecord) => void
  onRename: (device: DeviceRecord) => void
  onDelete?: (device: DeviceRecord) => void
  onAlerts?: (device: DeviceRecord) => void
}

/** What both forms of the card are given beside the card's own properties. */
export interface CardDetails {
  typeLabel: string
  status: DeviceStatus
  offline: boolean
  iconStatus: string
  canOpenDashboard: boolean
  onActivate: () => void
}

/** Without its answers a silent controller may well be fine: the fault is on this side. */
function isServiceAnswering(cache: QueryClient): boolean {
  const list = cache.getQueryState(deviceListQuery.queryKey)
  return hasNetwork() && list?.status !== "error" && !list?.fetchFailureReason
}

export const DeviceCard = memo(function DeviceCard(props: DeviceCardProps) {
  const { device, variant = "list", liveView, onDashboard } = props
  const { t } = useTranslation()
  const cache = useQueryClient()
  const { status, offline } = cardState(device, variant === "grid" ? liveView : undefined)
  const canOpenDashboard = dashboardIdOf(device) !== null

  function activate(): void {
    if (offline && !isServiceAnswering(cache)) {
      toast.warning(t(hasNetwork() ? "inventory.load_error" : "common.offline"))
    } else if (offline) {
      toast.warning(t("device.offline_title", "Dispositivo offline"), {
        description: t(
          "device.offline_help",
          'Esperá ~5 min a que reconecte. Si no, reprovisionalo. Último recurso: "restart wifi" en el equipo físico (borra la config WiFi).',
        ),
      })
    } else if (canOpenDashboard) {
      onDashboard(device)
    }
  }

  const details: CardDetails = {
    typeLabel: typeLabelOf(device, t),
    status,
    offline,
    iconStatus: offline ? "offline" : device.status,
    canOpenDashboard,
    onActivate: activate,
  }
  const Card = variant === "grid" ? DeviceGridCard : DeviceListCard
  return <Card {...props} {...details} />
})
