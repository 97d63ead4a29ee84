import { useQuery } from "@tanstack/react-query"
import { useMemo, useState } from "react"
import { deviceKey, listDevices } from "@/core/deviceApi"
import { createViewBuilder } from "./model/views"
import { usePersistedTelemetryStore } from "./persistedTelemetry"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useFreshnessClock } from "./useFreshnessClock"
import { useLiveOutputs } from "./useLiveOutputs"
import { useLiveTelemetry } from "./useLiveTelemetry"
import { useRoomsByDevice } from "./useRoomsByDevice"

export function useOverviewDevices() {
  const list = useQuery({ queryKey: ["devices"], queryFn: listDevices, staleTime: 30_000 })
  const devices = list.data
  const viewKeys = useMemo(() => (devices ?? []).map(deviceKey), [devices])
  const snapshot = useQuery(snapshotQuery(viewKeys))
  const snapshots = useMemo(() => indexSnapshots(snapshot.data), [snapshot.data])
  const telemetry = useLiveTelemetry(viewKeys)
  const outputs = useLiveOutputs(viewKeys)
  const rooms = useRoomsByDevice()
  const clock = useFreshnessClock()

  const [build] = useState(createViewBuilder)
  const views = useMemo(
    () =>
      build(devices ?? [], {
        snapshots,
        telemetry,
        // Read and not followed: it only ever changes along with the telemetry.
        receivedAt: usePersistedTelemetryStore.getState().receivedAt,
        outputs,
        rooms,
        now: clock,
      }),
    [build, devices, snapshots, telemetry, outputs, rooms, clock],
  )
  return {
    views,
    isLoading: list.isLoading,
    isError: list.isError,
    refetchDevices: list.refetch,
  }
}
