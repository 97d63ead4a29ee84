import { useMemo, useState } from "react"
import { useLocalDevices } from "@/live/records"
import { openAreasAtBoot, useAreasStatusStore, useLocalRooms } from "@/places/runtime"
import { groupDevicesByArea } from "./model/areaGroups"

/** The areas that have devices; none, not known yet and not readable are told apart. */
export function useHistoryAreas() {
  const { rooms, isLoading, refresh } = useLocalRooms()
  const { devices, isLoaded } = useLocalDevices()
  const isFailed = useAreasStatusStore(({ status }) =>
    ["blocked", "unavailable"].includes(status.kind),
  )
  const [wasLoaded, setWasLoaded] = useState(false)
  // Every further pass counts as not loaded until it ends.
  if (isLoaded && !wasLoaded) setWasLoaded(true)
  const areas = useMemo(
    () => (isLoading ? [] : groupDevicesByArea(rooms, devices)),
    [isLoading, rooms, devices],
  )
  const retry = () => void openAreasAtBoot().then(refresh)
  return { areas, isKnown: wasLoaded && !isLoading, isFailed, retry }
}
