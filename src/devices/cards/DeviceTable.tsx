import { Bell, LayoutDashboard, Pencil, Settings, Trash2 } from "lucide-react"
import { type DeviceRecord, dashboardIdOf, deviceKey } from "@/core/deviceApi"
import { Button, Menu, MenuContent, MenuItem, MenuTrigger } from "@/core/ui"
import { isValidUUID } from "@/devices/actions"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation } from "@/i18n"
import { getDeviceStatus } from "@/live/records"
import { useRoomsByDevice } from "@/live/views"
import { typeLabelOf } from "./model/deviceType"
import { SignalIcon } from "./SignalIcon"

interface DeviceTableProps {
  devices: readonly DeviceRecord[]
  onDashboard: (device: DeviceRecord) => void
  onRename: (device: DeviceRecord) => void
  onDelete: (device: DeviceRecord) => void
}

export function DeviceTable({ devices, ...actions }: DeviceTableProps) {
  const { t } = useTranslation()
  const rooms = useRoomsByDevice()
  const headings = [
    t("inventory.table_type"),
    t("inventory.table_photo"),
    t("inventory.table_name"),
    t("inventory.table_status"),
    t("inventory.table_room"),
    t("inventory.table_actions"),
  ]
  return (
    <div className="max-h-full overflow-auto rounded-2xl border bg-card">
      <table className="w-full min-w-[40rem] table-fixed text-left text-sm">
        <thead className="sticky top-0 z-10 bg-muted text-xs text-muted-foreground">
          <tr>
            {headings.map((heading, index) => (
              <th
                key={heading}
                scope="col"
                className={`px-card py-3 font-medium ${["", "w-[80px]", "", "w-20", "", "w-44"][index]}`}
              >
                {heading}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {devices.map((device) => (
            <DeviceTableRow
              key={deviceKey(device)}
              device={device}
              area={rooms.get(deviceKey(device))?.name ?? t("inventory.unassigned")}
              {...actions}
            />
          ))}
        </tbody>
      </table>
    </div>
  )
}

interface DeviceTableRowProps extends Omit<DeviceTableProps, "devices"> {
  device: DeviceRecord
  area: string
}

function DeviceTableRow(props: DeviceTableRowProps) {
  const { device, area, onDashboard, onRename, onDelete } = props
  const { t } = useTranslation()
  const canOpenDashboard = dashboardIdOf(device) !== null
  const type = typeLabelOf(device, t)
  const image = resolveDeviceImageUrl(device.dashboard_id)
  const FallbackIcon = resolveDeviceFallbackIcon(device)
  const openLabel = t("inventory.view_dashboard")
  const alertsLabel = t("inventory.alerts_soon")

  return (
    <tr className="h-[70px] border-t hover:bg-muted/50">
      <td title={type} className="px-card text-xs break-words tracking-wide uppercase">
        {type}
      </td>
      <td className="px-card">
        <button
          type="button"
          disabled={!canOpenDashboard}
          aria-label={openLabel}
          onClick={() => onDashboard(device)}
          className="touch-target flex size-10 items-center justify-center overflow-hidden rounded-full border bg-background"
        >
          {image ? (
            <img src={image} alt="" loading="lazy" className="size-8 object-contain" />
          ) : (
            <FallbackIcon aria-hidden="true" className="size-5 text-muted-foreground" />
          )}
        </button>
      </td>
      <td title={device.name} className="px-card font-semibold break-words">
        {device.name}
      </td>
      <td className="px-card">
        <SignalIcon status={getDeviceStatus(device)} />
      </td>
      <td title={area} className="px-card break-words text-muted-foreground">
        {area}
      </td>
      <td className="px-2">
        <div className="flex items-center text-muted-foreground">
          <Menu>
            <MenuTrigger asChild>
              <Button variant="ghost" size="icon" aria-label={t("inventory.configure")}>
                <Settings />
              </Button>
            </MenuTrigger>
            <MenuContent>
              <MenuItem disabled={!device.id} onSelect={() => onRename(device)}>
                <Pencil />
                {t("inventory.rename_device", "Cambiar nombre dispositivo")}
              </MenuItem>
              {isValidUUID(device.id) && (
                <MenuItem destructive onSelect={() => onDelete(device)}>
                  <Trash2 />
                  {t("inventory.delete_device")}
                </MenuItem>
              )}
            </MenuContent>
          </Menu>
          <Button
            variant="ghost"
            size="icon"
            aria-label={openLabel}
            disabled={!canOpenDashboard}
            onClick={() => onDashboard(device)}
          >
            <LayoutDashboard />
          </Button>
          <Button variant="ghost" size="icon" aria-label={alertsLabel} title={alertsLabel} disabled>
            <Bell />
          </Button>
        </div>
      </td>
    </tr>
  )
}
