import { useMemo } from "react"
import { useTranslation } from "@/i18n"
import { useLocalDevices } from "@/live/records"
import { openAreasAtBoot, useAreasStatusStore, useLocalRooms } from "@/places/runtime"
import { groupDevicesByArea } from "./model/areaGroups"

/** The areas that have devices; none, not known yet and not readable are told apart. */
export function useHistoryAreas() {
  const { t } = useTranslation()
  const { rooms, isLoading, error, refresh } = useLocalRooms()
  // Nobody can say then that a device has no area.
  const wholeName = error && rooms.length === 0 ? t("nav.devices", "Devices") : null
  const { devices, read, recargar } = useLocalDevices()
  const isClosed = useAreasStatusStore(({ status }) =>
    ["blocked", "unavailable"].includes(status.kind),
  )
  const areas = useMemo(
    () => (isLoading ? [] : groupDevicesByArea(rooms, devices, wholeName)),
    [isLoading, rooms, devices, wholeName],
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
