import { type ReactNode, useMemo } from "react"
import { PlanViewsContext } from "@/areas/stage"
import { useOverviewDevices } from "@/live/views"

/** Lets the plans below show what their devices report now. */
export function LivePlans({ children }: { children: ReactNode }) {
  const { views } = useOverviewDevices()
  const byUuid = useMemo(() => new Map(views.map((view) => [view.uuid, view])), [views])
  return <PlanViewsContext value={byUuid}>{children}</PlanViewsContext>
}
