import { useMutation, useQuery, useQueryClient } from "@tanstack/react-query"
import { toast } from "sonner"
import { SEND_ONCE } from "@/core/reads"
import { useTranslation } from "@/i18n"
import { bulkAssignDeviceTriggers, getDeviceTriggers, putDeviceTrigger } from "./client"
import { applyTriggerUpdate, type TriggerRecord, type TriggerUpdate } from "./model/trigger"

const deviceTriggersKey = (deviceId: string) => ["device-triggers", deviceId] as const

export interface SetTrigger {
  subref: string
  body: TriggerUpdate
}

export interface AssignTriggers {
  subrefs: string[]
  masterSlug: string | null
}

const NO_ROWS: TriggerRecord[] = []

export function useDeviceTriggers(deviceId: string, enabled: boolean) {
  const { t } = useTranslation()
  const queryClient = useQueryClient()
  const queryKey = deviceTriggersKey(deviceId)
  const mutationKey = ["set-device-trigger", deviceId]

  const read = useQuery({
    queryKey,
    queryFn: () => getDeviceTriggers(deviceId),
    enabled: enabled && deviceId !== "",
    staleTime: 10_000,
  })
  const { data, isLoading, refetch } = read
  // While the next try waits for the network, too, nobody knows what the service has stored.
  const isError = read.isError || read.isPaused

  const options = {
    mutationKey,
    // One after the other: each update carries the whole trigger, so a late one would undo others.
    scope: { id: mutationKey.join(":") },
    ...SEND_ONCE,
    onSettled: () => {
      // An answer that misses an update still on its way would be taken for the present state.
      if (queryClient.isMutating({ mutationKey }) > 1) return
      return queryClient.invalidateQueries({ queryKey })
    },
  } as const
  const showFailure = () =>
    toast.error(t("triggers.assign_failed", "No se pudo asignar el tag de notificación"))

  const setOne = useMutation({
    ...options,
    mutationFn: ({ subref, body }: SetTrigger) => putDeviceTrigger(deviceId, subref, body),
    onMutate: async ({ subref, body }) => {
      await queryClient.cancelQueries({ queryKey })
      const rows = queryClient.getQueryData<TriggerRecord[]>(queryKey)
      if (rows) queryClient.setQueryData(queryKey, applyTriggerUpdate(rows, subref, body))
      return rows?.find((row) => row.subref === subref)
    },
    onError: (_error, { subref }, previous) => {
      if (previous) {
        queryClient.setQueryData<TriggerRecord[]>(queryKey, (rows) =>
          rows?.map((row) => (row.subref === subref ? previous : row)),
        )
      }
      showFailure()
    },
  })

  const assignMany = useMutation({
    ...options,
    mutationFn: ({ subrefs, masterSlug }: AssignTriggers) =>
      bulkAssignDeviceTriggers(deviceId, subrefs, masterSlug),
    onError: showFailure,
  })

  return {
    rows: data ?? NO_ROWS,
    /** False until the list was read: nothing may be changed before the stored state is known. */
    isKnown: data !== undefined && !isError,
    isLoading,
    isError,
    refetch,
    setOne: setOne.mutate,
    isSetting: setOne.isPending,
    assignMany: assignMany.mutate,
  }
}
