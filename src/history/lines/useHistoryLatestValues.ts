import { useQueries } from "@tanstack/react-query"
import type { LatestValues } from "./model/chartPoints"
import { useHistoryOwnerKey } from "./ownerKey"
import { latestValuesQuery } from "./queries"

export type DeviceValues =
  | { kind: "loading" }
  | { kind: "failed"; retry: () => void }
  /** `outdated`: the last refresh failed, and these are older. */
  | { kind: "known"; values: LatestValues; outdated: boolean; retry: () => void }

/** The newest value of every sensor, in the order of the devices. */
export function useHistoryLatestValues(devices: readonly string[]): DeviceValues[] {
  const owner = useHistoryOwnerKey()
  return useQueries({
    queries: devices.map((device) => latestValuesQuery(owner, device)),
  }).map(({ data, isError, isPaused, refetch }) => {
    const retry = () => void refetch()
    const failed = isError || isPaused
    if (data) return { kind: "known", values: new Map(data), outdated: failed, retry }
    return failed ? { kind: "failed", retry } : { kind: "loading" }
  })
}
