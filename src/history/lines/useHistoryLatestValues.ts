import { useQueries } from "@tanstack/react-query"
import { useFreshnessClock } from "@/live/views"
import type { LatestValues } from "./model/chartPoints"
import { useHistoryOwnerKey } from "./ownerKey"
import { hasFailed, isAwaited, latestValuesQuery } from "./queries"

export type DeviceValues =
  | { kind: "loading" }
  | { kind: "failed"; retry: () => void }
  | { kind: "known"; values: LatestValues; age: ValuesAge; retry: () => void }

/** Old values either wait for newer ones, or the last refresh failed. */
type ValuesAge = "current" | "awaited" | "outdated"

/** The newest value of every sensor, in the order of the devices. */
export function useHistoryLatestValues(devices: readonly string[]): DeviceValues[] {
  const owner = useHistoryOwnerKey()
  // Values grow old also while the service is silent.
  useFreshnessClock()
  return useQueries({
    queries: devices.map((device) => latestValuesQuery(owner, device)),
  }).map((result) => {
    const { data, refetch } = result
    const retry = () => void refetch()
    const age = hasFailed(result) ? "outdated" : isAwaited(result) ? "awaited" : "current"
    // An old "nothing" doesn't say that there is nothing now.
    if (data && (data.length > 0 || age === "current")) {
      return { kind: "known", values: new Map(data), age, retry }
    }
    return age === "outdated" ? { kind: "failed", retry } : { kind: "loading" }
  })
}
