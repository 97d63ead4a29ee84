import { useQuery } from "@tanstack/react-query"
import { useEffect, useMemo, useState } from "react"
import { deviceKey, deviceListQuery } from "@/core/deviceApi"
import { readOf } from "@/core/reads"
import { createViewBuilder } from "./model/views"
import { usePersistedTelemetryStore } from "./persistedTelemetry"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useFreshnessClock } from "./useFreshnessClock"
import { useLiveOutputs } from "./useLiveOutputs"
import { useLiveTelemetry } from "./useLiveTelemetry"
import { useRoomsByDevice } from "./useRoomsByDevice"

export function useOverviewDevices() {
  // A screen may stay open for days: neither a failure nor a list changed elsewhere may last as long.
  const list = useQuery({ ...deviceListQuery, staleTime: 30_000, refetchInterval: 60_000 })
  const read = readOf(list)
  const devices = list.data
  const viewKeys = useMemo(() => (devices ?? []).map(deviceKey), [devices])
  // A stored list may lack devices that were added since.
  const isFresh = list.isSuccess && list.isFetchedAfterMount
  useEffect(() => {
    if (isFresh) usePersistedTelemetryStore.getState().keepOnly(viewKeys)
  }, [isFresh, viewKeys])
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
    isLoading: read.kind === "unknown",
    isError: read.kind === "failed" || (read.kind === "known" && read.outdated),
    refetchDevices: list.refetch,
  }
}
