import { useQueryClient } from "@tanstack/react-query"
import { useSubscribedSocket } from "@/live/views"
import { deviceAlarmQueries } from "./queries"

/** Reads a device's alarms again as soon as it raises one. */
export function useAlarmNews(deviceIds: readonly string[]): void {
  const cache = useQueryClient()
  useSubscribedSocket("alarms", "alarm", deviceIds, ({ device_id }) => {
    const queryKey = deviceAlarmQueries.ofDevice(String(device_id))
    void cache.invalidateQueries({ queryKey })
  })
}
