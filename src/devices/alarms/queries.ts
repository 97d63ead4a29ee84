import { queryOptions } from "@tanstack/react-query"
import { type AlarmListParams, type AlarmPage, getDeviceAlarms } from "@/core/deviceApi"
import type { DeviceAlarm } from "./model/alarm"

/** An answer without a list must not look like a device without alarms. */
async function readAlarms(
  deviceId: string,
  params: AlarmListParams,
): Promise<AlarmPage<DeviceAlarm>> {
  const page = await getDeviceAlarms<DeviceAlarm>(deviceId, params)
  if (!Array.isArray(page?.items)) throw new Error("Invalid alarms response")
  return page
}

export const deviceAlarmQueries = {
  ofDevice: (deviceId: string) => ["device-alarms", deviceId] as const,
  active: (deviceId: string) =>
    queryOptions({
      queryKey: [...deviceAlarmQueries.ofDevice(deviceId), "active"],
      queryFn: () => readAlarms(deviceId, { active_only: true }),
      staleTime: 10_000,
    }),
  history: (deviceId: string) =>
    queryOptions({
      queryKey: [...deviceAlarmQueries.ofDevice(deviceId), "history"],
      queryFn: () => readAlarms(deviceId, { active_only: false, size: 50 }),
      staleTime: 30_000,
    }),
}
