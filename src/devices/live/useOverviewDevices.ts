/*
 * Joins the device list with snapshots, live telemetry, outputs and rooms into the views that
 * cards draw. The list comes first: its keys tell the other sources which devices to follow. A
 * clock is one more input, so presence and age are worked out anew every 5 seconds even when no
 * data arrives.
 */
import { useQuery } from "@tanstack/react-query"
import { useEffect, useMemo, useRef, useState } from "react"
import { deviceKey, listDevices } from "@/core/deviceApi"
import { buildDeviceViews, type DeviceView, keepUnchangedViews } from "./model/views"
import { groupReceivedTimes, usePersistedTelemetryStore } from "./persistedTelemetry"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useLiveOutputs } from "./useLiveOutputs"
import { useLiveTelemetry } from "./useLiveTelemetry"
import { useRoomsByDevice } from "./useRoomsByDevice"

const CLOCK_MS = 5000

function useFreshnessClock(): number {
  // Given as a function so that the clock is read once for the first state, not on every render.
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), CLOCK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}

export function useOverviewDevices() {
  const list = useQuery({ queryKey: ["devices"], queryFn: listDevices, staleTime: 30_000 })
  const devices = list.data
  // Kept while the list is the same, so the hooks below don't get a new array on each render.
  const viewKeys = useMemo(() => (devices ?? []).map(deviceKey), [devices])
  const snapshot = useQuery(snapshotQuery(viewKeys))
  const snapshots = useMemo(() => indexSnapshots(snapshot.data), [snapshot.data])
  const telemetry = useLiveTelemetry(viewKeys)
  const outputs = useLiveOutputs(viewKeys)
  const byKey = usePersistedTelemetryStore((state) => state.byKey)
  const receivedAt = useMemo(() => groupReceivedTimes(byKey), [byKey])
  const rooms = useRoomsByDevice()
  const clock = useFreshnessClock()

  // Holds the views of the last build, which the next one is compared with.
  const shown = useRef<DeviceView[]>([])
  const views = useMemo(() => {
    const built = buildDeviceViews(devices ?? [], {
      snapshots,
      telemetry,
      receivedAt,
      outputs,
      rooms,
      now: clock,
    })
    // The comparison must be stored as well as returned: otherwise the next build would be
    // measured against outdated objects.
    shown.current = keepUnchangedViews(shown.current, built)
    return shown.current
  }, [devices, snapshots, telemetry, receivedAt, outputs, rooms, clock])
  return {
    views,
    isLoading: list.isLoading,
    isError: list.isError,
    refetchDevices: list.refetch,
  }
}
