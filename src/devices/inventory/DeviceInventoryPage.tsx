import { LayoutGrid, List } from "lucide-react"
import { useCallback, useState } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { AddButton, cn, InfoSheet } from "@/core/ui"
import {
  DeviceInventoryDialogs,
  useDeviceFocusHighlights,
  useDeviceInventoryActions,
} from "@/devices/actions"
import { DeviceAlarmsSheet, hasAlarmConfig } from "@/devices/alarms"
import { type Translate, useTranslation } from "@/i18n"
import { InventoryContent } from "./InventoryContent"
import { type InventoryView, useDeviceInventoryData } from "./useDeviceInventoryData"
import { useDeviceRequest } from "./useDeviceRequest"

const INFO_SECTIONS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

function inventoryInfoSections(t: Translate) {
  return INFO_SECTIONS.map((section) => ({
    label: t(`inventory.info.labels.${section}`),
    content: t(`inventory.info.${section}`),
  }))
}

export function DeviceInventoryPage() {
  const { t } = useTranslation()
  const data = useDeviceInventoryData()
  const { devices, view } = data
  const { openRename, openDelete, openDashboard, dashboardDeviceId, dialogs } =
    useDeviceInventoryActions()
  const [alarms, setAlarms] = useState<{ device: DeviceRecord; open: boolean } | null>(null)
  const openAlarms = useCallback((device: DeviceRecord) => setAlarms({ device, open: true }), [])
  const newDevice = useDeviceRequest(devices, data.isSuccess, openDashboard)
  useDeviceFocusHighlights(dashboardDeviceId)

  return (
    <div className="flex h-full flex-col gap-3 px-card pt-4 sm:px-6 sm:pt-6">
      <h1 className="sr-only">{t("nav.devices", "Dispositivos")}</h1>
      <header className="flex flex-wrap items-center gap-3">
        <AddButton
          ariaLabel={t("inventory.new_device")}
          testId="devices-add"
          onClick={data.goToProvisioning}
        />
        <ViewTabs view={view} onChange={data.setView} />
        <p
          data-testid="devices-count"
          className="tabular min-w-0 flex-auto truncate text-right text-sm text-muted-foreground"
        >
          {devices.length > 0
            ? t("inventory.count", "{{count}} dispositivos", { count: devices.length })
            : data.isSuccess &&
              !data.hasFailed &&
              t("inventory.count_zero", "No hay dispositivos.")}
        </p>
        <InfoSheet
          title={t("nav.devices", "Dispositivos")}
          subtitle={t("inventory.info.subtitle", "Qué es y cómo se usa")}
          ariaLabel={t("inventory.info.aria", "Cómo funciona esta vista")}
          testId="devices-info"
          sections={inventoryInfoSections(t)}
        />
      </header>
      <div className="relative -mx-1 min-h-0 flex-1 space-y-4 overflow-y-auto px-1 pt-px pb-6">
        <InventoryContent
          data={data}
          newDevice={newDevice}
          onRename={openRename}
          onDelete={openDelete}
          onDashboard={openDashboard}
          onAlerts={openAlarms}
        />
      </div>
      <DeviceInventoryDialogs {...dialogs} />
      <DeviceAlarmsSheet
        deviceId={alarms?.device.id}
        deviceName={alarms?.device.name}
        open={alarms?.open ?? false}
        onOpenChange={(open) => setAlarms((target) => target && { ...target, open })}
        showAlarmConfig={hasAlarmConfig(alarms?.device)}
      />
    </div>
  )
}

interface ViewTabsProps {
  view: InventoryView
  onChange: (view: InventoryView) => void
}

function ViewTabs({ view, onChange }: ViewTabsProps) {
  const { t } = useTranslation()
  const tabs = [
    { id: "sections", Icon: LayoutGrid, label: t("inventory.view_sections") },
    { id: "list", Icon: List, label: t("inventory.view_list") },
  ] as const
  return (
    <div
      role="tablist"
      aria-label={t("inventory.view_mode")}
      data-testid="devices-tabs"
      className="flex rounded-lg bg-muted p-1"
    >
      {tabs.map(({ id, Icon, label }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={view === id}
          aria-label={label}
          title={label}
          data-testid={`devices-view-${id}`}
          onClick={() => onChange(id)}
          className={cn(
            "touch-target flex h-9 w-12 items-center justify-center rounded-md",
            view === id ? "bg-accent text-accent-foreground" : "text-muted-foreground",
          )}
        >
          <Icon aria-hidden="true" className="size-5" />
        </button>
      ))}
    </div>
  )
}
