import { useMemo } from "react"
import { useLocalDevices } from "@/live/records"
import { openAreasAtBoot, useAreasStatusStore, useLocalRooms } from "@/places/runtime"
import { groupDevicesByArea } from "./model/areaGroups"

/** The areas that have devices; none, not known yet and not readable are told apart. */
export function useHistoryAreas() {
  const { rooms, isLoading, refresh } = useLocalRooms()
  const { devices, read, recargar } = useLocalDevices()
  const isClosed = useAreasStatusStore(({ status }) =>
    ["blocked", "unavailable"].includes(status.kind),
  )
  const areas = useMemo(
    () => (isLoading ? [] : groupDevicesByArea(rooms, devices)),
    [isLoading, rooms, devices],
  )
  const retry = () => {
    if (isClosed) void openAreasAtBoot().then(refresh)
    else recargar()
  }
  return {
    areas,
    isKnown: !isLoading && (read.kind === "known" || read.kind === "none"),
    isFailed: isClosed || read.kind === "failed",
    retry,
  }
}
