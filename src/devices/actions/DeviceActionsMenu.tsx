import { Bell, LayoutDashboard, Pencil, Settings, Trash2 } from "lucide-react"
import { Button, cn, Menu, MenuContent, MenuItem, MenuTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface DeviceActionsMenuProps {
  deviceId: string
  hasDashboard: boolean
  hasCriticalAlert?: boolean
  onDashboard: () => void
  onRename?: () => void
  onDelete?: () => void
  onAlerts?: () => void
}

export function DeviceActionsMenu(props: DeviceActionsMenuProps) {
  const { deviceId, hasDashboard, hasCriticalAlert = false, onAlerts } = props
  const { t } = useTranslation()
  const alertsLabel = onAlerts
    ? t("inventory.alerts", "Alertas")
    : t("inventory.alerts_soon", "Alertas (próximamente)")

  return (
    // biome-ignore lint/a11y: only keeps a press from reaching the card beneath
    <div onClick={(event) => event.stopPropagation()} className="flex items-center">
      <Menu>
        <MenuTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            aria-label={t("inventory.configure", "Configuración")}
          >
            <Settings />
          </Button>
        </MenuTrigger>
        <MenuContent>
          <MenuItem disabled={!deviceId} onSelect={props.onRename}>
            <Pencil />
            {t("inventory.rename_device", "Cambiar nombre dispositivo")}
          </MenuItem>
          <MenuItem destructive disabled={!deviceId} onSelect={props.onDelete}>
            <Trash2 />
            {t("inventory.delete_device", "Eliminar")}
          </MenuItem>
        </MenuContent>
      </Menu>
      <Button
        variant="ghost"
        size="icon"
        className="text-leaf"
        aria-label={t("inventory.view_dashboard", "Dashboard")}
        disabled={!hasDashboard}
        onClick={props.onDashboard}
      >
        <LayoutDashboard />
      </Button>
      <Button
        variant="ghost"
        size="icon"
        title={alertsLabel}
        aria-label={hasCriticalAlert ? `${alertsLabel}, 1` : alertsLabel}
        disabled={!onAlerts}
        onClick={onAlerts}
        className={cn("relative", onAlerts ? "text-warn" : "cursor-not-allowed")}
      >
        <Bell />
        {hasCriticalAlert && (
          <span
            aria-hidden="true"
            className="absolute top-1 right-1.5 flex size-4 items-center justify-center rounded-full bg-destructive text-[10px] font-semibold text-destructive-foreground"
          >
            1
          </span>
        )}
      </Button>
    </div>
  )
}
