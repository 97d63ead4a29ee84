import { queryOptions } from "@tanstack/react-query"
import { client } from "@/core/http"
import type { DeviceSnapshotItem } from "./model/timedValues"

const isSnapshot = (item: unknown): item is DeviceSnapshotItem =>
  typeof (item as Partial<DeviceSnapshotItem> | null)?.device_id === "string"

async function fetchSnapshots(): Promise<DeviceSnapshotItem[]> {
  const { data } = await client.get<{ items?: unknown } | null>("/devices/snapshot")
  return Array.isArray(data?.items) ? data.items.filter(isSnapshot) : []
}

export const snapshotQuery = (viewKeys: readonly string[]) =>
  queryOptions({
    queryKey: ["overview-v2-snapshot-items", viewKeys.join(",")],
    queryFn: fetchSnapshots,
    enabled: viewKeys.length > 0,
    staleTime: 30_000,
    refetchInterval: 60_000,
  })

export const indexSnapshots = (items: readonly DeviceSnapshotItem[] | undefined) =>
  new Map((items ?? []).map((item) => [String(item.device_id).trim(), item]))
