/*
 * Lists the account's devices with a switch each that assigns the device to this area or takes it
 * out. The switches follow the links stored in the areas repository, not the device records, and
 * are read on mount and again after each write. A write runs in order: lock the switch, change the
 * link, reread the links, tell the parent, unlock. The device records serve for the rows' names,
 * icons and the note about another area.
 */
import { useCallback, useEffect, useState } from "react"
import { toast } from "sonner"
import { deviceKey } from "@/core/deviceApi"
import { logger } from "@/core/log"
import { type Read, ReadView } from "@/core/reads"
import { Switch } from "@/core/ui"
import { DeviceIcon, resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import {
  AREAS_REPOSITORIES_UNAVAILABLE,
  type AreasSource,
  getAreasRepositories,
  useLocalRoomNames,
} from "@/places/runtime"

interface AssignDevicesPanelProps {
  roomId: string
  /** All devices of the account. */
  devices: Read<LocalDevice[]>
  onChanged: () => void
  dependencies?: AreasSource
}

/**
 * A module constant keeps its identity between renders. readLinks depends on getRepos, so a new
 * function on each render would start the effect and its read again.
 */
const OPEN_DATABASE: AreasSource = { getRepos: getAreasRepositories }
/**
 * Shared as the starting value, which works because updates build a new set instead of changing
 * this one.
 */
const NONE: ReadonlySet<string> = new Set()

export function AssignDevicesPanel({
  roomId,
  devices,
  onChanged,
  dependencies = OPEN_DATABASE,
}: AssignDevicesPanelProps) {
  const { t } = useTranslation()
  const { getRepos } = dependencies
  const { rooms } = useLocalRoomNames(dependencies)
  // Unknown until it was read: an area whose devices look unchosen would be filled again.
  const [linked, setLinked] = useState<ReadonlySet<string> | null>(null)
  // Keys of devices with a write under way. Each locks only its own switch, so several devices can
  // be changed at once.
  const [writing, setWriting] = useState(NONE)

  const readLinks = useCallback(async () => {
    const repos = await getRepos()
    // Without repositories the links stay as they were: null at first, which keeps the switches
    // disabled.
    if (repos) setLinked(new Set(await repos.rooms.listRoomDevices(roomId)))
  }, [getRepos, roomId])

  useEffect(() => {
    readLinks().catch((error) => logger.warn("[areas] device links", roomId, error))
  }, [readLinks, roomId])

  const assign = async (key: string, isWanted: boolean) => {
    // Updates from the latest set, so overlapping writes keep each other's keys: with A running,
    // starting B gives A and B, and when A ends only B is left.
    setWriting((keys) => new Set(keys).add(key))
    try {
      const repos = await getRepos()
      // Thrown so that a missing database ends in the same message as a failed write.
      if (!repos) throw new Error(AREAS_REPOSITORIES_UNAVAILABLE)
      if (isWanted) await repos.rooms.assignDevice(roomId, key)
      else await repos.rooms.unassignDevice(key)
      // The switch moves only with the stored links, so after a refused write it still shows the
      // old position.
      await readLinks()
      onChanged()
    } catch {
      toast.error(t("areas.write_blocked"))
    } finally {
      setWriting((keys) => new Set([...keys].filter((other) => other !== key)))
    }
  }

  const rows = (list: readonly LocalDevice[]) => (
    <ul className="divide-y rounded-2xl border bg-card">
      {list.map((device) => {
        // Links and locks go by this key, while React keys and test ids use device_id.
        const key = deviceKey(device)
        // Stays empty for a device of this area, and for one whose room_id matches no known room;
        // the note is then left out.
        const elsewhere =
          device.room_id !== roomId && rooms.find(({ room_id }) => room_id === device.room_id)
        return (
          <li
            key={device.device_id}
            data-testid={`assign-device-${device.device_id}`}
            className="flex min-h-16 flex-wrap items-center gap-3 px-card py-2"
          >
            <DeviceIcon
              imageUrl={resolveDeviceImageUrl(device.dashboard_id)}
              FallbackIcon={resolveDeviceFallbackIcon(device)}
              status={device.status}
              size="sm"
            />
            <span className="max-w-full min-w-min flex-1 basis-0 font-medium break-words">
              {device.name}
              {elsewhere && (
                <span className="block text-sm font-normal text-muted-foreground">
                  {t("inventory.assigned_room")}: {elsewhere.name}
                </span>
              )}
            </span>
            <Switch
              checked={linked?.has(key) ?? false}
              disabled={linked === null || writing.has(key)}
              aria-label={device.name}
              data-testid={`assign-device-switch-${device.device_id}`}
              className="ml-auto"
              onCheckedChange={(isWanted) => assign(key, isWanted)}
            />
          </li>
        )
      })}
    </ul>
  )
  return (
    <div data-testid="assign-devices-panel" className="grid grid-cols-1 gap-3">
      <ReadView
        read={devices}
        failure={t("inventory.load_error")}
        empty={
          <p className="py-8 text-center text-muted-foreground">
            {t("rooms.add_devices_empty", "No hay dispositivos disponibles para añadir.")}
          </p>
        }
      >
        {rows}
      </ReadView>
    </div>
  )
}
