import { createContext, type ReactNode, useContext, useMemo } from "react"
import { type Freshness, freshnessOf } from "@/areas/stage"
import { ageOf } from "@/core/clock"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { useOnlineStatus } from "@/core/platform"
import { useFreshnessClock, useLiveTelemetry, usePersistedTelemetryStore } from "@/live/views"
import { type CanvasValue, type CanvasValues, readCanvasValue } from "../model/liveValues"
import { useCanvasSnapshot } from "./useCanvasSnapshot"
import { useSecondTemperatures } from "./useSecondTemperatures"

interface CanvasTelemetry {
  /** By device key the values by metric key. */
  map: Readonly<Record<string, CanvasValues>>
  isOnlineStable: boolean
  lastTsByDevice: Readonly<Record<string, number>>
  /** Moves on by itself, so that a value grows old without a new one. */
  now: number
}

export const CanvasTelemetryContext = createContext<CanvasTelemetry>({
  map: {},
  isOnlineStable: true,
  lastTsByDevice: {},
  now: 0,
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
  const now = useFreshnessClock()

  const telemetry = useMemo(() => {
    const map = Object.fromEntries(
      devices.map((device) => {
        const key = deviceKey(device)
        return [
          key,
          { ...snapshot[device.device_id]?.values, ...secondTemperatures[key], ...live[key] },
        ]
      }),
    )
    const { receivedAt } = usePersistedTelemetryStore.getState()
    const lastTsByDevice = Object.fromEntries(
      devices.map((device) => {
        const key = deviceKey(device)
        const times = [snapshot[device.device_id]?.at ?? 0, ...Object.values(receivedAt[key] ?? {})]
        const newer = (one: number, other: number) =>
          ageOf(other, now) < ageOf(one, now) ? other : one
        return [key, times.reduce(newer)]
      }),
    )
    return { map, isOnlineStable, lastTsByDevice, now }
  }, [devices, snapshot, secondTemperatures, live, isOnlineStable, now])

  return (
    <CanvasTelemetryContext.Provider value={telemetry}>{children}</CanvasTelemetryContext.Provider>
  )
}

export interface DeviceFreshness extends Freshness {
  offline: boolean
}

export function useCanvasDeviceFreshness(deviceId: string): DeviceFreshness {
  const { isOnlineStable, lastTsByDevice, now } = useContext(CanvasTelemetryContext)
  if (!deviceId) return { stale: false, expired: false, offline: false }
  return { ...freshnessOf(lastTsByDevice[deviceId] ?? 0, now), offline: !isOnlineStable }
}

export function useCanvasTelemetryValue(
  deviceId: string,
  metricKey: string,
): DeviceFreshness & { value: CanvasValue | undefined } {
  const { map } = useContext(CanvasTelemetryContext)
  const freshness = useCanvasDeviceFreshness(metricKey ? deviceId : "")
  return { ...freshness, value: readCanvasValue(map[deviceId], metricKey) }
}
