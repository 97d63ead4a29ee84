import { useQuery } from "@tanstack/react-query"
import { useEffect, useMemo, useState } from "react"
import { useLocalRoomNames } from "@/areas/runtime"
import { deviceKey, listDevices } from "@/core/deviceApi"
import { useLocalDevices } from "@/devices/records"
import { buildDeviceViews, type DeviceView } from "./model/views"
import { groupReceivedTimes, usePersistedTelemetryStore } from "./persistedTelemetry"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useLiveOutputs } from "./useLiveOutputs"
import { useLiveTelemetry } from "./useLiveTelemetry"

const CLOCK_MS = 5000

function useFreshnessClock(): number {
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), CLOCK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}

function useRoomsByDevice() {
  const { devices } = useLocalDevices()
  const { rooms } = useLocalRoomNames()
  return useMemo(() => {
    const names = new Map(rooms.map((room) => [room.room_id, room.name]))
    return new Map(
      devices.flatMap((device) => {
        const name = device.room_id && names.get(device.room_id)
        return name ? [[deviceKey(device), { id: device.room_id as string, name }] as const] : []
      }),
    )
  }, [devices, rooms])
}

export function useOverviewDevices() {
  const list = useQuery({ queryKey: ["devices"], queryFn: listDevices, staleTime: 30_000 })
  const devices = list.data
  const viewKeys = useMemo(() => (devices ?? []).map(deviceKey), [devices])
  const snapshot = useQuery(snapshotQuery(viewKeys))
  const snapshots = useMemo(() => indexSnapshots(snapshot.data), [snapshot.data])
  const telemetry = useLiveTelemetry(viewKeys)
  const outputs = useLiveOutputs(viewKeys)
  const byKey = usePersistedTelemetryStore((state) => state.byKey)
  const receivedAt = useMemo(() => groupReceivedTimes(byKey), [byKey])
  const rooms = useRoomsByDevice()
  const clock = useFreshnessClock()

  const views = useMemo<DeviceView[]>(
    () =>
      buildDeviceViews(devices ?? [], {
        snapshots,
        telemetry,
        receivedAt,
        outputs,
        rooms,
        // New values rebuild the views between two ticks, and their age counts from then.
        now: Math.max(clock, Date.now()),
      }),
    [devices, snapshots, telemetry, receivedAt, outputs, rooms, clock],
  )
  return {
    views,
    isLoading: list.isLoading,
    isError: list.isError,
    refetchDevices: list.refetch,
  }
}
