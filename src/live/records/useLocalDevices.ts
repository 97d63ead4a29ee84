import { useEffect, useMemo } from "react"
import { readOf } from "@/core/reads"
import { type DeviceLoop, deviceLoop } from "./deviceLoop"
import type { LocalDevice } from "./syncDevices"

const NO_DEVICES: LocalDevice[] = []

/** The user's devices, each with the area that it stands in. */
export function useLocalDevices(loop: DeviceLoop = deviceLoop) {
  const { devices, error, isLoaded } = loop.useStore()
  useEffect(() => loop.join(), [loop])
  const read = useMemo(
    () => readOf({ data: devices, error, refetch: loop.startAfresh }),
    [devices, error, loop],
  )
  return { devices: devices ?? NO_DEVICES, read, recargar: loop.startAfresh, isLoaded }
}
