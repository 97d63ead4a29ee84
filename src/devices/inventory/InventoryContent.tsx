/*
 * Chooses what the inventory shows for the present state of the device read: an error, a skeleton,
 * an invitation to add a device, or the devices themselves. A failure replaces the content only
 * when there are no devices to show; otherwise a notice with the age of the data stands above
 * them. DeviceViews then picks sections, table or cards from the view and the screen width.
 */
import { Cpu } from "lucide-react"
import { onServiceClock } from "@/core/clock"
import type { DeviceRecord } from "@/core/deviceApi"
import { useFailureText } from "@/core/http"
import { Button, EmptyState, ErrorState, Notice } from "@/core/ui"
import { DeviceCard, DeviceTable } from "@/devices/cards"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation } from "@/i18n"
import { useReadingAge } from "@/live/views"
import { type DeviceCallbacks, DeviceSections } from "./DeviceSections"
import type { useDeviceInventoryData } from "./useDeviceInventoryData"

interface InventoryContentProps extends DeviceCallbacks {
  data: ReturnType<typeof useDeviceInventoryData>
  newDevice?: DeviceRecord
}

export function InventoryContent({ data, ...shown }: InventoryContentProps) {
  const { t } = useTranslation()
  const { devices } = data
  // The hook returns a function, which is called at once with the failure and a fallback text. It
  // stands above the early returns because hooks must run in the same order on every render.
  const failure = useFailureText()(
    data.failure,
    t("inventory.load_error", "Error cargando dispositivos"),
  )
  // Tested before isPending, since a first read that failed or is paused can still be pending: the
  // other way round, the skeleton would hide the error and its retry button.
  if (data.hasFailed && devices.length === 0) {
    return (
      <ErrorState
        title={failure}
        onRetry={data.refetch}
        retryLabel={t("inventory.retry", "Reintentar")}
        isRetrying={data.isFetching}
      />
    )
  }
  if (data.isPending) {
    return (
      <div aria-hidden="true" aria-busy="true" className="grid gap-4 sm:grid-cols-2 xl:grid-cols-3">
        {[1, 2, 3].map((card) => (
          <div key={card} className="h-80 animate-pulse rounded-2xl bg-muted" />
        ))}
      </div>
    )
  }
  // Reached with no devices only after a read that succeeded, so the list really is empty and not
  // just unknown.
  if (devices.length === 0) {
    return (
      <EmptyState
        icon={<Cpu aria-hidden="true" />}
        title={t("inventory.empty")}
        action={<Button onClick={data.goToProvisioning}>{t("inventory.new_device")}</Button>}
      />
    )
  }
  return (
    <>
      {data.hasFailed && (
        <OutdatedNotice failure={failure} lastReadAt={data.lastReadAt} onRetry={data.refetch} />
      )}
      <DeviceViews data={data} {...shown} />
    </>
  )
}

interface OutdatedNoticeProps {
  failure: string
  lastReadAt: number
  onRetry: () => void
}

/** The devices last read stay on the screen: with poor Wi-Fi they are all that a grower sees. */
function OutdatedNotice({ failure, lastReadAt, onRetry }: OutdatedNoticeProps) {
  const { t } = useTranslation()
  // The time of the last read is passed through onServiceClock first, so that its age is counted
  // on the same clock as the other readings.
  const { text } = useReadingAge(onServiceClock(lastReadAt))
  return (
    <Notice role="alert" action={{ label: t("inventory.retry", "Reintentar"), run: onRetry }}>
      {failure}
      {" · "}
      {text}
    </Notice>
  )
}

/**
 * newDevice is taken out of the rest because only the sections use it; the callbacks go on
 * unchanged.
 */
function DeviceViews({ data, newDevice, ...callbacks }: InventoryContentProps) {
  const { devices, view, isMobile } = data
  if (view === "sections") {
    return (
      <DeviceSections
        devices={devices}
        newDevice={newDevice}
        collapsed={data.collapsed}
        onToggle={data.toggleSection}
        {...callbacks}
      />
    )
  }
  // The width matters only in the list view: sections are drawn the same way on a phone.
  if (!isMobile) return <DeviceTable devices={devices} {...callbacks} />
  // As in the sections, a record without an id gets no delete or alerts action, while rename and
  // dashboard stay.
  return devices.map((device) => (
    <DeviceCard
      key={device.device_id}
      device={device}
      iconSrc={resolveDeviceImageUrl(device.dashboard_id)}
      FallbackIcon={resolveDeviceFallbackIcon(device)}
      onRename={callbacks.onRename}
      onDashboard={callbacks.onDashboard}
      onDelete={device.id ? callbacks.onDelete : undefined}
      onAlerts={device.id ? callbacks.onAlerts : undefined}
    />
  ))
}
