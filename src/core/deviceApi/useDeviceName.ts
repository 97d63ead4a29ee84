import { useQuery } from "@tanstack/react-query"
import { deviceListQuery } from "./deviceList"

/** For where only the app's own list may say which device is meant. Else the id stands for it. */
export function useDeviceName(deviceId: string | null): string | undefined {
  const { data } = useQuery({ ...deviceListQuery, enabled: deviceId !== null })
  const device = data?.find(({ id, device_id }) => id === deviceId || device_id === deviceId)
  return device?.name || deviceId || undefined
}
