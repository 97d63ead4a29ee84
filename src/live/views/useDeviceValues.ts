import { useQuery } from "@tanstack/react-query"
import { useMemo } from "react"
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
  const { data } = useQuery(snapshotQuery(keys))
  const outputs = useLiveOutputs(keys)
  return useMemo(() => {
    const stored = snapshotToTimedValues(indexSnapshots(data).get(viewKey), Date.now())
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
