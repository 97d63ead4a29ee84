/*
 * Draws the inventory as headed sections of device cards. The records are grouped by type, and
 * each open section hands its cards to a pager two at a time. Live views come from a separate hook
 * and are joined to the records by device key, so a card can be drawn before its view exists.
 * Which sections are collapsed is the parent's state: a click on a heading only reports the
 * section key through onToggle.
 */
import { ChevronDown, ChevronRight } from "lucide-react"
import { useMemo } from "react"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { DeviceCard } from "@/devices/cards"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation } from "@/i18n"
import { useOverviewDevices } from "@/live/views"
import { DeviceSectionPager } from "./DeviceSectionPager"
import { groupDevicesIntoSections } from "./model/sections"

export interface DeviceCallbacks {
  onRename: (device: DeviceRecord) => void
  onDelete: (device: DeviceRecord) => void
  onDashboard: (device: DeviceRecord) => void
  onAlerts: (device: DeviceRecord) => void
}

interface DeviceSectionsProps extends DeviceCallbacks {
  devices: readonly DeviceRecord[]
  /** Its card is scrolled into sight. */
  newDevice?: DeviceRecord
  collapsed: ReadonlySet<string>
  onToggle: (sectionKey: string) => void
}

/**
 * The page count, the slice drawn for a page and the page wanted for the new device all divide by
 * this number, so they stay in step when it changes.
 */
const CARDS_ON_A_PAGE = 2
const PAGE_WIDTH = 420
const GAP = 16

export function DeviceSections(props: DeviceSectionsProps) {
  const { devices, newDevice, collapsed, onToggle, onRename, onDelete, onDashboard, onAlerts } =
    props
  const { t } = useTranslation()
  const sections = useMemo(() => groupDevicesIntoSections(devices), [devices])
  const { views } = useOverviewDevices()
  // The uuid of a view is the deviceKey of its record, which is why cardOf can look it up with
  // that same key.
  const viewsByKey = useMemo(() => new Map(views.map((view) => [view.uuid, view])), [views])

  function cardOf(device: DeviceRecord) {
    // Undefined until the live data knows the device; the card then shows the text for an
    // unassigned room, as it does for a view whose roomName is null.
    const view = viewsByKey.get(deviceKey(device))
    return (
      <DeviceCard
        key={deviceKey(device)}
        variant="grid"
        device={device}
        isNew={device === newDevice}
        liveView={view}
        roomName={view?.roomName ?? t("inventory.unassigned")}
        iconSrc={resolveDeviceImageUrl(device.dashboard_id)}
        FallbackIcon={resolveDeviceFallbackIcon(device)}
        onDashboard={onDashboard}
        onRename={onRename}
        onDelete={device.id ? onDelete : undefined}
        onAlerts={device.id ? onAlerts : undefined}
      />
    )
  }

  const drawn = sections.map((section) => {
    const isCollapsed = collapsed.has(section.key)
    // Devices without a known type share the key "other", the one label that is translated here;
    // the others come with the section.
    const label = section.key === "other" ? t("inventory.section_other") : section.label
    // Rounded up so that a last odd card gets a page: 3 devices make 2 pages, and the section is 2
    // * (420 + 16) - 16 = 856 pixels wide, because the gap lies only between pages.
    const pageCount = Math.ceil(section.devices.length / CARDS_ON_A_PAGE)
    // Found by identity, so newDevice must be the very object held in devices. Index 3 asks the
    // pager for page 1; without a new device in this section, -1 / 2 rounds down to page -1, which
    // is no page at all.
    const newIndex = newDevice ? section.devices.indexOf(newDevice) : -1
    const Chevron = isCollapsed ? ChevronRight : ChevronDown
    return (
      <section
        key={section.key}
        className="max-w-full"
        // Small sections stand side by side where there is room.
        style={{ width: isCollapsed ? PAGE_WIDTH : pageCount * (PAGE_WIDTH + GAP) - GAP }}
      >
        <h2>
          <button
            type="button"
            aria-expanded={!isCollapsed}
            onClick={() => onToggle(section.key)}
            className="flex min-h-11 w-full items-center gap-2 text-left text-sm font-semibold tracking-wide text-muted-foreground uppercase hover:text-foreground"
          >
            <Chevron aria-hidden="true" className="size-4 shrink-0" />
            <span className="truncate">{label}</span>
            <span className="tabular font-normal">({section.devices.length})</span>
          </button>
        </h2>
        {!isCollapsed && (
          <DeviceSectionPager
            label={label}
            pageCount={pageCount}
            wantedPage={Math.floor(newIndex / CARDS_ON_A_PAGE)}
          >
            {(page) =>
              section.devices
                .slice(page * CARDS_ON_A_PAGE, (page + 1) * CARDS_ON_A_PAGE)
                .map(cardOf)
            }
          </DeviceSectionPager>
        )}
      </section>
    )
  })
  return <div className="flex flex-wrap items-start gap-4">{drawn}</div>
}
