import { queryOptions } from "@tanstack/react-query"
import { type AlarmListParams, getDeviceAlarms } from "@/core/deviceApi"
import { fewAtOnce } from "./fewAtOnce"
import { type DeviceAlarmPage, toAlarmPage } from "./model/alarm"

/** The overview asks for every device, and a tenant may have hundreds. */
const inTurn = fewAtOnce(6)

function readAlarms(deviceId: string, params: AlarmListParams): Promise<DeviceAlarmPage> {
  return inTurn(async () => toAlarmPage(await getDeviceAlarms(deviceId, params)))
}

/** Whoever acknowledges waits for the answer. */
export async function isUnacknowledged(deviceId: string, alarmId: string): Promise<boolean> {
  const { items } = toAlarmPage(await getDeviceAlarms(deviceId, { active_only: true }, 10_000))
  return items.some(({ id, acknowledged_at }) => id === alarmId && !acknowledged_at)
}

export const deviceAlarmQueries = {
  ofDevice: (deviceId: string) => ["device-alarms", deviceId] as const,
  active: (deviceId: string) =>
    queryOptions({
      queryKey: [...deviceAlarmQueries.ofDevice(deviceId), "active"],
      queryFn: () => readAlarms(deviceId, { active_only: true }),
      staleTime: 10_000,
    }),
  board: (deviceId: string) =>
    queryOptions({
      queryKey: [...deviceAlarmQueries.ofDevice(deviceId), "active", "board"],
      queryFn: () => readAlarms(deviceId, { active_only: true, page: 1, size: 100 }),
      staleTime: 15_000,
    }),
  history: (deviceId: string) =>
    queryOptions({
      queryKey: [...deviceAlarmQueries.ofDevice(deviceId), "history"],
      queryFn: () => readAlarms(deviceId, { active_only: false, size: 50 }),
      staleTime: 30_000,
    }),
}
