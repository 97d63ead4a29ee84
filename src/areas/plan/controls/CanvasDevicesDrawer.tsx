/*
 * Lists the area's devices and, for the chosen one, a grid of values that can be put on the plan.
 * Choosing a device shows two things: a button that places the device itself, and beside the list
 * its readings, each of which adds a live value when pressed. The readings come from the telemetry
 * context, so it must be rendered under that provider. An optional slot from the caller folds out
 * at the top.
 */
import {
  ChevronRight,
  Cloud,
  Cpu,
  Droplets,
  type LucideIcon,
  Plus,
  Thermometer,
} from "lucide-react"
import { type ReactNode, useContext, useState } from "react"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { Button, cn } from "@/core/ui"
import { DeviceIcon, resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { type TextKey, useTranslation, withDecimals } from "@/i18n"
import { readCanvasValue } from "../model/liveValues"
import { CanvasTelemetryContext, useCanvasDeviceFreshness } from "../telemetry/CanvasTelemetry"

interface CanvasEntity {
  /**
   * Serves both to read the value from the telemetry and as the metric handed to `onAddLiveValue`,
   * so it must match the name used there.
   */
  key: string
  label: TextKey
  icon: LucideIcon
  unit: string
}

/**
 * A fixed list in display order. Each is offered for every device, whether or not that device
 * reports it; one without a reading shows a dash and can still be added.
 */
const CANVAS_ENTITIES: CanvasEntity[] = [
  { key: "co2_ppm", label: "rooms.entity_co2", icon: Cloud, unit: "ppm" },
  { key: "temp_1_c", label: "rooms.entity_temp_1", icon: Thermometer, unit: "°C" },
  { key: "humidity_rh", label: "rooms.entity_humidity", icon: Droplets, unit: "%" },
  { key: "temp_2_c", label: "rooms.entity_temp_2", icon: Thermometer, unit: "°C" },
]

interface CanvasDevicesDrawerProps {
  /** The devices of the area. */
  devices: readonly DeviceRecord[]
  emptyMessage: string
  assignSlot?: ReactNode
  /**
   * Takes the `device_id`, while `onAddLiveValue` takes the result of `deviceKey`. The two aren't
   * interchangeable.
   */
  onPlaceDevice: (deviceId: string) => void
  onAddLiveValue: (deviceKey: string, metricKey: string) => void
}

export function CanvasDevicesDrawer(props: CanvasDevicesDrawerProps) {
  const { devices, emptyMessage, assignSlot, onPlaceDevice, onAddLiveValue } = props
  const { t } = useTranslation()
  // Holds the id and not the record, so the choice survives when the list arrives anew with fresh
  // records.
  const [chosenId, setChosenId] = useState<string | null>(null)
  // Open from the start when the area has no devices, as assigning some is then the first thing to
  // do. The count is read on mount only: devices that come or go later neither close nor open it.
  const [isAssigning, setIsAssigning] = useState(devices.length === 0)
  // Undefined when nothing is chosen and also when the chosen device has left the area; both bring
  // back the placeholder. As it comes out of the same array, the list can compare it by identity,
  // and a second press on the chosen device clears the choice.
  const chosen = devices.find(({ device_id }) => device_id === chosenId)
  return (
    <div
      data-testid="canvas-devices-drawer"
      className="flex min-h-0 flex-1 flex-col overflow-y-auto"
    >
      {assignSlot && (
        <div className="border-b p-2">
          <Button
            variant="outline"
            className="w-full"
            aria-expanded={isAssigning}
            onClick={() => setIsAssigning(!isAssigning)}
          >
            <Plus aria-hidden />
            {t("rooms.add_devices")}
          </Button>
          {isAssigning && <div className="mt-2">{assignSlot}</div>}
        </div>
      )}
      <div className="flex flex-1">
        <ul className="w-30 shrink-0 p-1">
          {devices.length === 0 && (
            <li className="p-2 text-xs break-words text-muted-foreground">{emptyMessage}</li>
          )}
          {devices.map((device) => (
            <li key={device.device_id}>
              <DeviceEntry
                device={device}
                isChosen={device === chosen}
                onChoose={() => setChosenId(device === chosen ? null : device.device_id)}
                onPlace={() => onPlaceDevice(device.device_id)}
              />
            </li>
          ))}
        </ul>
        <div className="min-w-0 flex-1 border-l p-2">
          {chosen ? (
            <DeviceEntities device={chosen} onAdd={onAddLiveValue} />
          ) : (
            <p className="flex flex-col items-center gap-2 pt-8 text-sm text-muted-foreground">
              <Cpu aria-hidden className="size-6" strokeWidth={1.5} />
              {t("rooms.devices_drawer_title", "Dispositivos")}
            </p>
          )}
        </div>
      </div>
    </div>
  )
}

interface DeviceEntryProps {
  device: DeviceRecord
  isChosen: boolean
  onChoose: () => void
  onPlace: () => void
}

/**
 * The place button is a sibling of the choosing button, since buttons can't be nested in HTML. Any
 * status other than "online" is drawn as offline.
 */
function DeviceEntry({ device, isChosen, onChoose, onPlace }: DeviceEntryProps) {
  const { t } = useTranslation()
  const { device_id, name, status, dashboard_id } = device
  return (
    <>
      <button
        type="button"
        data-testid={`canvas-dev-device-${device_id}`}
        aria-label={name}
        aria-pressed={isChosen}
        className="relative flex min-h-[60px] w-full flex-col items-center gap-1 rounded-lg p-2 text-xs font-medium hover:bg-accent aria-pressed:bg-accent aria-pressed:text-accent-foreground"
        onClick={onChoose}
      >
        <DeviceIcon
          imageUrl={resolveDeviceImageUrl(dashboard_id)}
          FallbackIcon={resolveDeviceFallbackIcon(device)}
          status={status === "online" ? "online" : "offline"}
          size="sm"
          alt={name}
        />
        <span className="w-full break-words">{name}</span>
        {isChosen && <ChevronRight aria-hidden className="absolute top-4 right-0 size-4" />}
      </button>
      {isChosen && (
        <Button
          size="sm"
          data-testid={`canvas-dev-add-${device_id}`}
          className="my-1 w-full"
          onClick={onPlace}
        >
          <Plus aria-hidden />
          {t("rooms.canvas_add_device_node", "Añadir")}
        </Button>
      )}
    </>
  )
}

interface DeviceEntitiesProps {
  device: DeviceRecord
  onAdd: (deviceKey: string, metricKey: string) => void
}

function DeviceEntities({ device, onAdd }: DeviceEntitiesProps) {
  const { t } = useTranslation()
  // Telemetry is filed under this key, so the readings, their freshness and the added live value
  // all go by it.
  const key = deviceKey(device)
  // Undefined as long as nothing has come in for the device.
  const values = useContext(CanvasTelemetryContext).map[key]
  const { stale, expired, offline } = useCanvasDeviceFreshness(key)
  return (
    <div className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,4rem),1fr))] gap-1">
      {CANVAS_ENTITIES.map(({ key: metricKey, label, icon: Icon, unit }) => {
        // An expired reading is dropped and shows a dash, while a stale or offline one stays
        // visible in the danger colour. Numbers are formatted with one decimal, 0 included; other
        // values are shown as text, and the `??` further down turns both null and undefined into
        // the dash.
        const value = expired ? undefined : readCanvasValue(values, metricKey)
        return (
          <button
            key={metricKey}
            type="button"
            data-testid={`canvas-entity-${metricKey}`}
            className="flex min-h-16 flex-col items-center justify-center gap-0.5 rounded-lg border p-1 text-xs transition-transform hover:bg-accent active:scale-90"
            onClick={() => onAdd(key, metricKey)}
          >
            <Icon aria-hidden className="size-4 text-muted-foreground" />
            {t(label)}
            <span className={cn("tabular font-semibold", (stale || offline) && "text-danger")}>
              {typeof value === "number" ? withDecimals(value, 1) : String(value ?? "—")}
            </span>
            <span className="text-[10px] text-muted-foreground">{unit}</span>
          </button>
        )
      })}
    </div>
  )
}
