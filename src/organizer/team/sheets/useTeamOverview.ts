import { replaceEqualDeep } from "@tanstack/react-query"
import { useOrganizerQuery, useOrganizerVersionStore } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { EMPTY_TEAM_OVERVIEW, loadTeamOverview, type TeamOverview } from "@/organizer/team/actions"

let latest: { store: OrganizerStore; version: number; overview: Promise<TeamOverview> } | null =
  null

/** Each card of a long list asks for the overview, which is read once for all of them. */
function readOnce(store: OrganizerStore): Promise<TeamOverview> {
  const { version } = useOrganizerVersionStore.getState()
  if (latest?.store !== store || latest.version !== version) {
    const before = latest?.store === store ? latest.overview : null
    const reading = { store, version, overview: loadChanged(store, before) }
    latest = reading
    reading.overview.catch(() => {
      if (latest === reading) latest = null
    })
  }
  return latest.overview
}

/** The same object while nothing in it has changed: no card is drawn anew for it. */
async function loadChanged(store: OrganizerStore, before: Promise<TeamOverview> | null) {
  const overview = await loadTeamOverview(store)
  return replaceEqualDeep(await before?.catch(() => null), overview)
}

/** `known` tells an organizer that shares nothing from one that couldn't be read. */
export const useTeamOverviewRead = () =>
  useOrganizerQuery("team-overview", readOnce, EMPTY_TEAM_OVERVIEW)

export const useTeamOverview = (): TeamOverview => useTeamOverviewRead().data
