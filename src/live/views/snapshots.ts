import { queryOptions } from "@tanstack/react-query"
import { client } from "@/core/http"
import type { DeviceSnapshotItem } from "./model/timedValues"

const isSnapshot = (item: unknown): item is DeviceSnapshotItem =>
  typeof (item as Partial<DeviceSnapshotItem> | null)?.device_id === "string"

async function fetchSnapshots(): Promise<unknown> {
  const { data } = await client.get<{ items?: unknown } | null>("/devices/snapshot")
  return data?.items ?? []
}

export const snapshotQuery = (viewKeys: readonly string[]) =>
  queryOptions({
    queryKey: ["overview-v2-snapshot-items", viewKeys.join(",")],
    queryFn: fetchSnapshots,
    enabled: viewKeys.length > 0,
    staleTime: 30_000,
    // Where the network lets no live connection through, a device must not look gone between two.
    refetchInterval: 30_000,
  })

/** Checks them too: those kept since the last start may be damaged. */
export const indexSnapshots = (items: unknown) =>
  new Map(
    (Array.isArray(items) ? items : [])
      .filter(isSnapshot)
      .map((item) => [item.device_id.trim(), item]),
  )
