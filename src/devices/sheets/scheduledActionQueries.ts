import { queryOptions } from "@tanstack/react-query"
import { listScheduledActions, type ScheduledAction } from "@/assistant/proposals/schedule"

const UNDER_WAY = ["confirmed", "executing"]
const FOLLOW_MS = 3000

/** Until every confirmed action has come to its end. */
const followActions = ({ state }: { state: { data?: ScheduledAction[] } }) =>
  state.data?.some(({ status }) => UNDER_WAY.includes(status)) && FOLLOW_MS

const ofTenant = queryOptions({
  queryKey: ["scheduled-actions", "tenant"],
  queryFn: () => listScheduledActions(),
  staleTime: 15_000,
  refetchInterval: followActions,
})

export const scheduledActionQueries = {
  all: ["scheduled-actions"] as const,
  pending: queryOptions({
    queryKey: ["scheduled-actions", "pending"],
    queryFn: () => listScheduledActions("pending"),
    staleTime: 30_000,
  }),
  ofTenant,
  ofDevice: (deviceId: string) =>
    queryOptions({
      ...ofTenant,
      queryKey: ["scheduled-actions", "device", deviceId],
      select: (actions) => actions.filter((action) => action.device_id === deviceId),
    }),
}
