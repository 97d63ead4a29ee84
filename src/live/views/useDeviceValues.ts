import { useQuery } from "@tanstack/react-query"
import { useMemo } from "react"
import { serviceNow } from "@/core/clock"
import { deviceKey, deviceListQuery } from "@/core/deviceApi"
import type { TelemetryMap } from "@/live/telemetry"
import {
  mergeTimedValues,
  NO_VALUES,
  snapshotToTimedValues,
  type TimedValues,
} from "./model/timedValues"
import { readPresence } from "./model/views"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useFreshnessClock } from "./useFreshnessClock"
import { useLiveOutputs } from "./useLiveOutputs"

function useTimedValues(viewKey: string): TimedValues {
  const keys = useMemo(() => (viewKey ? [viewKey] : []), [viewKey])
  const { data: devices } = useQuery({ ...deviceListQuery, staleTime: 30_000 })
  // The read that the device lists share. One of its own would take their place in what is kept for
  // the next start, and cards without a network would then stay empty.
  const { data } = useQuery(snapshotQuery(useMemo(() => (devices ?? []).map(deviceKey), [devices])))
  const outputs = useLiveOutputs(keys)
  return useMemo(() => {
    const stored = snapshotToTimedValues(indexSnapshots(data).get(viewKey), serviceNow())
    return mergeTimedValues(stored, outputs[viewKey] ?? NO_VALUES)
  }, [data, outputs, viewKey])
}

/** The present values of one device, whichever dashboard is or was open. */
export const useDeviceValues = (viewKey: string): TelemetryMap => useTimedValues(viewKey).values

/** Whether the device has reported of late. */
export function useIsDetected(viewKey: string): boolean {
  const { at } = useTimedValues(viewKey)
  return readPresence(at, useFreshnessClock()).detected
}
