import { type UseQueryResult, useQueries, useQueryClient } from "@tanstack/react-query"
import { useCallback, useEffect, useMemo } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { readOf } from "@/core/reads"
import {
  type DeviceAlarm,
  type DeviceAlarmPage,
  deviceAlarmQueries,
  useAlarmNews,
} from "@/devices/alarms"

export interface AlarmOfDevice {
  alarm: DeviceAlarm
  device: DeviceRecord
}

const EACH_READ_EVERY_MS = 60_000

/** All that `readOf` goes by: of a thousand devices, one is always being read. */
const TOLD: ("data" | "error" | "isPaused")[] = ["data", "error", "isPaused"]

export function useAllAlarms(devices: readonly DeviceRecord[]) {
  const known = useMemo(() => devices.filter(({ id }) => id?.trim()), [devices])
  const ids = useMemo(() => known.map(({ id }) => id!.trim()), [known])
  const combine = useCallback((results: UseQueryResult<DeviceAlarmPage>[]) => {
    const reads = results.map((result) => readOf(result))
    return {
      isLoading: reads.some(({ kind }) => kind === "unknown"),
      isError: reads.some(hasFailed),
      pages: results.map(({ data }) => data),
      retry() {
        for (const read of reads) if (hasFailed(read)) read.retry()
      },
    }
  }, [])
  const { pages, isError, ...reads } = useQueries({
    queries: ids.map((id) => ({
      ...deviceAlarmQueries.active(id),
      staleTime: 15_000,
      notifyOnChangeProps: TOLD,
    })),
    combine,
  })
  useAlarmNews(ids)
  useReadInTurn(ids)
  return {
    ...reads,
    isError: isError || known.length < devices.length,
    total: pages.reduce((sum, page) => sum + (page?.total ?? 0), 0),
    alarms: pages.flatMap((page, index) =>
      (page?.items ?? []).map((alarm): AlarmOfDevice => ({ alarm, device: known[index]! })),
    ),
  }
}

type AlarmRead = ReturnType<typeof readOf<DeviceAlarmPage>>

function hasFailed(read: AlarmRead): read is Extract<AlarmRead, { kind: "known" | "failed" }> {
  return read.kind === "failed" || (read.kind === "known" && read.outdated)
}

/** Reads one device after the other, spread over the minute instead of all at its beginning. */
function useReadInTurn(ids: readonly string[]): void {
  const cache = useQueryClient()
  useEffect(() => {
    if (ids.length === 0) return
    let next = 0
    const timer = setInterval(() => {
      const id = ids[next % ids.length]!
      next += 1
      if (document.hidden) return
      const { queryKey } = deviceAlarmQueries.active(id)
      void cache.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false })
    }, EACH_READ_EVERY_MS / ids.length)
    return () => clearInterval(timer)
  }, [ids, cache])
}
