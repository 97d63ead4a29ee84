import { useOrganizerQuery, useOrganizerVersionStore } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { EMPTY_TEAM_OVERVIEW, loadTeamOverview, type TeamOverview } from "@/organizer/team/actions"

let latest: { store: OrganizerStore; version: number; overview: Promise<TeamOverview> } | null =
  null

/** Each card of a long list asks for the overview, which is read once for all of them. */
function readOnce(store: OrganizerStore): Promise<TeamOverview> {
  const { version } = useOrganizerVersionStore.getState()
  if (latest?.store !== store || latest.version !== version) {
    const reading = { store, version, overview: loadTeamOverview(store) }
    latest = reading
    reading.overview.catch(() => {
      if (latest === reading) latest = null
    })
  }
  return latest.overview
}

/** `known` tells an organizer that shares nothing from one that couldn't be read. */
export const useTeamOverviewRead = () =>
  useOrganizerQuery("team-overview", readOnce, EMPTY_TEAM_OVERVIEW)

export const useTeamOverview = (): TeamOverview => useTeamOverviewRead().data
