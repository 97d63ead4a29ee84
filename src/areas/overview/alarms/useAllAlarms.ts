import { type UseQueryResult, useQueries } from "@tanstack/react-query"
import { useCallback } from "react"
import type { AlarmPage, DeviceRecord } from "@/core/deviceApi"
import { type DeviceAlarm, deviceAlarmQueries } from "@/devices/alarms"

export interface AlarmOfDevice {
  alarm: DeviceAlarm
  device: DeviceRecord
}

export function useAllAlarms(devices: readonly DeviceRecord[]) {
  const known = devices.filter(({ id }) => id?.trim())
  const combine = useCallback(
    (results: UseQueryResult<AlarmPage<DeviceAlarm>>[]) => ({
      isLoading: results.some((result) => result.isLoading),
      isError: results.some((result) => result.isError),
      pages: results.map(({ data }) => data),
      retry() {
        for (const result of results) if (result.isError) void result.refetch()
      },
    }),
    [],
  )
  const { pages, isError, ...reads } = useQueries({
    queries: known.map(({ id }) => ({
      ...deviceAlarmQueries.active(id!.trim()),
      staleTime: 15_000,
      refetchInterval: 60_000,
    })),
    combine,
  })
  return {
    ...reads,
    isError: isError || known.length < devices.length,
    total: pages.reduce((sum, page) => sum + (page?.total ?? page?.items.length ?? 0), 0),
    alarms: pages.flatMap((page, index) =>
      (page?.items ?? []).map((alarm): AlarmOfDevice => ({ alarm, device: known[index]! })),
    ),
  }
}
