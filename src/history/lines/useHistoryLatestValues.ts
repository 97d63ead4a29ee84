import { useQueries } from "@tanstack/react-query"
import type { LatestValues } from "./model/chartPoints"
import { useHistoryOwnerKey } from "./ownerKey"
import { latestValuesQuery } from "./queries"

export type DeviceValues =
  | { kind: "loading" }
  | { kind: "failed"; retry: () => void }
  | { kind: "known"; values: LatestValues }

/** The newest value of every sensor, in the order of the devices. */
export function useHistoryLatestValues(devices: readonly string[]): DeviceValues[] {
  const owner = useHistoryOwnerKey()
  return useQueries({
    queries: devices.map((device) => latestValuesQuery(owner, device)),
  }).map(({ data, isError, isPaused, refetch }) => {
    if (data) return { kind: "known", values: new Map(data) }
    return isError || isPaused
      ? { kind: "failed", retry: () => void refetch() }
      : { kind: "loading" }
  })
}
