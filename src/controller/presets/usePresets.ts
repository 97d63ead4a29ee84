import { useQuery, useQueryClient } from "@tanstack/react-query"
import { useEffect } from "react"
import { setpointRead } from "@/controller/setpoint"
import { deviceReads, getCommandStatus } from "@/core/deviceApi"
import { listPresets, presetsKey } from "./api"
import {
  deliveryState,
  isFinalStatus,
  type PresetApplication,
  type PresetState,
  type ServicePresetState,
} from "./model/delivery"

export function usePresetsList(deviceId: string) {
  const cache = useQueryClient()
  const list = useQuery({
    queryKey: presetsKey(deviceId),
    queryFn: () => listPresets(deviceId),
    refetchOnMount: "always",
  })
  // The controller's next report may make the active preset match, or no longer match. A list that
  // was never read has tries of its own, which each report would start anew.
  const { dataUpdatedAt } = useQuery({
    ...setpointRead(deviceId),
    enabled: false,
  })
  useEffect(() => {
    const queryKey = presetsKey(deviceId)
    if (dataUpdatedAt && cache.getQueryData(queryKey)) void cache.invalidateQueries({ queryKey })
  }, [dataUpdatedAt, deviceId, cache])
  return list
}

/** What became of the commands that an application sent. */
export function useCommandStatuses(deviceId: string, application: PresetApplication | undefined) {
  const ids = application?.commandIds ?? []
  return useQuery({
    queryKey: [...deviceReads, deviceId, "preset-commands", ...ids],
    queryFn: () =>
      Promise.all(ids.map(async (id) => (await getCommandStatus(deviceId, id)).status)),
    enabled: ids.length > 0,
    refetchInterval: ({ state }) => (state.data?.every(isFinalStatus) ? false : 1000),
  })
}

export function usePresetDeliveryState(
  deviceId: string,
  activePresetId: string | null | undefined,
  activeState: ServicePresetState,
  application: PresetApplication | undefined,
): PresetState {
  const { data, isError } = useCommandStatuses(deviceId, application)
  return deliveryState({
    activePresetId,
    activeState,
    application,
    statuses: data,
    statusesFailed: isError,
  })
}
