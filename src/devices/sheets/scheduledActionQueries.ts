import { queryOptions } from "@tanstack/react-query"
import { listScheduledActions } from "@/assistant/proposals/schedule"

export const scheduledActionQueries = {
  all: ["scheduled-actions"] as const,
  pending: queryOptions({
    queryKey: ["scheduled-actions", "pending"],
    queryFn: () => listScheduledActions("pending"),
    staleTime: 30_000,
  }),
  ofTenant: queryOptions({
    queryKey: ["scheduled-actions", "tenant"],
    queryFn: () => listScheduledActions(),
    staleTime: 15_000,
  }),
  ofDevice: (deviceId: string) =>
    queryOptions({
      queryKey: ["scheduled-actions", "device", deviceId],
      queryFn: () => listScheduledActions(),
      staleTime: 15_000,
      select: (actions) => actions.filter((action) => action.device_id === deviceId),
    }),
}
