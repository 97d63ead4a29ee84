import type { OrganizerStore } from "@/organizer/data/store"
import type { TeamStopReason } from "@/organizer/data/teamRecords"
import type { TeamTransport } from "./transport"

/** Stops here at once; true when the service has confirmed it, and else a later pass asks again. */
export async function revokeTeam(
  store: OrganizerStore,
  transport: TeamTransport,
  reason: TeamStopReason,
): Promise<boolean> {
  await store.team.state.revokeLocally(reason)
  return sendTeamRevoke(store, transport)
}

/** True when nothing is left to be confirmed. */
export async function sendTeamRevoke(
  { team }: OrganizerStore,
  transport: TeamTransport,
): Promise<boolean> {
  const state = await team.state.read()
  if (!state?.revokePending) return true
  const answer = await transport.revoke(state.generation, state.stopReason === "user")
  if (answer.kind !== "response" || answer.response.status !== 200) return false
  await team.state.finishRevoke(state.transitionId)
  return true
}
