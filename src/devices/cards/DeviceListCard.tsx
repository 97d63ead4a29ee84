import { cn } from "@/core/ui"
import { DeviceActionsMenu } from "@/devices/actions"
import { DeviceIcon } from "@/devices/icon"
import {
  DeviceConnectionsButton,
  DeviceScheduledActionsButton,
  EntityTagsGearButton,
} from "@/devices/sheets"
import { useTranslation } from "@/i18n"
import { DEVICE_STATUS_BORDER_CLASSES } from "@/live/records"
import type { CardDetails, DeviceCardProps } from "./DeviceCard"
import { FirmwareUpdateBadge } from "./FirmwareUpdateBadge"
import { SignalIcon } from "./SignalIcon"

export function DeviceListCard(props: DeviceCardProps & CardDetails) {
  const { device, status, offline, canOpenDashboard, typeLabel, onActivate } = props
  const { t } = useTranslation()
  const id = device.id ?? ""
  const name = device.name ?? ""
  const canActivate = canOpenDashboard || offline
  const isMeasured = typeof device.rssi === "number"
  const strength = isMeasured ? `${device.rssi} dBm` : "RSSI --"
  const openLabel = canOpenDashboard ? t("inventory.view_dashboard", "Abrir dashboard") : undefined

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the picture is a button that does the same
    <article
      onClick={onActivate}
      data-testid={`device-card-${device.device_id}`}
      className={cn(
        "grid grid-cols-[auto_1fr] items-center gap-x-4 gap-y-2 rounded-2xl border bg-card p-3 pb-1",
        DEVICE_STATUS_BORDER_CLASSES[status],
        canActivate && "cursor-pointer",
      )}
    >
      <button
        type="button"
        disabled={!canActivate}
        aria-label={offline ? t("device.offline_title", "Dispositivo offline") : openLabel}
        onClick={(event) => {
          event.stopPropagation()
          onActivate()
        }}
        className={cn("shrink-0", offline && "opacity-60 grayscale")}
      >
        <DeviceIcon
          imageUrl={props.iconSrc}
          FallbackIcon={props.FallbackIcon}
          status={props.iconStatus}
          size="2xl"
          className="size-[80px]"
        />
      </button>
      <div className="@container">
        <div className="flex items-center gap-x-2 @max-3xs:flex-wrap">
          <h3
            title={name}
            className="min-w-0 flex-1 truncate font-semibold @max-3xs:min-w-min @max-3xs:whitespace-normal"
          >
            {name}
          </h3>
          <SignalIcon status={status} />
          <FirmwareUpdateBadge device={device} />
        </div>
        <p
          title={typeLabel}
          className="truncate text-sm text-muted-foreground @max-3xs:whitespace-normal"
        >
          {typeLabel}
        </p>
        <p
          title={isMeasured ? strength : t("device.rssi_unavailable")}
          className="tabular text-xs text-muted-foreground"
        >
          {strength}
        </p>
      </div>
      {/* biome-ignore lint/a11y: only keeps a press from reaching the card */}
      <div
        onClick={(event) => event.stopPropagation()}
        className="col-span-2 flex cursor-default flex-wrap items-center border-t pt-1 text-muted-foreground"
      >
        <DeviceActionsMenu
          deviceId={id}
          hasDashboard={canOpenDashboard}
          onDashboard={() => props.onDashboard(device)}
          onRename={() => props.onRename(device)}
          onDelete={props.onDelete && (() => props.onDelete?.(device))}
          onAlerts={props.onAlerts && (() => props.onAlerts?.(device))}
        />
        <DeviceScheduledActionsButton deviceId={id} />
        <EntityTagsGearButton entityType="device" entityId={id} entityLabel={name} />
        <DeviceConnectionsButton deviceId={id} deviceLabel={name} />
      </div>
    </article>
  )
}
