import { createContext, type ReactNode, useContext, useMemo } from "react"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { useOnlineStatus } from "@/core/platform"
import { useLiveTelemetry, usePersistedTelemetryStore } from "@/live/views"
import {
  type CanvasValue,
  type CanvasValues,
  type Freshness,
  freshnessOf,
  newestReadings,
  readCanvasValue,
} from "../model/liveValues"
import { useCanvasSnapshot } from "./useCanvasSnapshot"
import { useSecondTemperatures } from "./useSecondTemperatures"

interface CanvasTelemetry {
  /** By device key the values by metric key. */
  map: Readonly<Record<string, CanvasValues>>
  isOnlineStable: boolean
  lastTsByDevice: Readonly<Record<string, number>>
}

export const CanvasTelemetryContext = createContext<CanvasTelemetry>({
  map: {},
  isOnlineStable: true,
  lastTsByDevice: {},
})

interface CanvasTelemetryProviderProps {
  devices: readonly DeviceRecord[]
  children: ReactNode
}

export function CanvasTelemetryProvider({ devices, children }: CanvasTelemetryProviderProps) {
  const keys = useMemo(() => devices.map(deviceKey), [devices])
  const live = useLiveTelemetry(keys)
  const secondTemperatures = useSecondTemperatures(keys)
  const { data: snapshot } = useCanvasSnapshot(devices)
  const { isOnlineStable } = useOnlineStatus()

  const telemetry = useMemo(() => {
    const map = Object.fromEntries(
      devices.map((device) => {
        const key = deviceKey(device)
        return [key, { ...snapshot[device.device_id], ...secondTemperatures[key], ...live[key] }]
      }),
    )
    const lastTsByDevice = newestReadings(usePersistedTelemetryStore.getState().byKey)
    return { map, isOnlineStable, lastTsByDevice }
  }, [devices, snapshot, secondTemperatures, live, isOnlineStable])

  return (
    <CanvasTelemetryContext.Provider value={telemetry}>{children}</CanvasTelemetryContext.Provider>
  )
}

export interface DeviceFreshness extends Freshness {
  offline: boolean
}

export function useCanvasDeviceFreshness(deviceId: string): DeviceFreshness {
  const { isOnlineStable, lastTsByDevice } = useContext(CanvasTelemetryContext)
  if (!deviceId) return { stale: false, expired: false, offline: false }
  return { ...freshnessOf(lastTsByDevice[deviceId] ?? 0, Date.now()), offline: !isOnlineStable }
}

export function useCanvasTelemetryValue(
  deviceId: string,
  metricKey: string,
): DeviceFreshness & { value: CanvasValue | undefined } {
  const { map } = useContext(CanvasTelemetryContext)
  const freshness = useCanvasDeviceFreshness(metricKey ? deviceId : "")
  return { ...freshness, value: readCanvasValue(map[deviceId], metricKey) }
}
