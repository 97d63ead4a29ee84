import { useQuery } from "@tanstack/react-query"
import { useMemo } from "react"
import type { TelemetryMap } from "@/live/telemetry"
import { mergeTimedValues, NO_VALUES, snapshotToTimedValues } from "./model/timedValues"
import { indexSnapshots, snapshotQuery } from "./snapshots"
import { useLiveOutputs } from "./useLiveOutputs"

/** The present values of one device, whichever dashboard is or was open. */
export function useDeviceValues(viewKey: string): TelemetryMap {
  const keys = useMemo(() => (viewKey ? [viewKey] : []), [viewKey])
  const { data } = useQuery(snapshotQuery(keys))
  const outputs = useLiveOutputs(keys)
  return useMemo(() => {
    const stored = snapshotToTimedValues(indexSnapshots(data).get(viewKey), Date.now())
    return mergeTimedValues(stored, outputs[viewKey] ?? NO_VALUES).values
  }, [data, outputs, viewKey])
}
