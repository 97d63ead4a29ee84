import { client } from "@/core/http"
import { hasNetwork, isNativeRuntime, onPhoneResume } from "@/core/platform"
import { currentBoundIdentity, sameIdentity } from "@/core/session"
import { getOpenOrganizer } from "@/organizer/data/runtime"
import { nowInstant, type OrganizerScope } from "@/organizer/data/scope"
import type { TeamSyncEnv } from "./scheduler"
import { createTeamTransport, type SendTeamRequest } from "./transport"

export const isTeamAvailable = isNativeRuntime

/** Another user may sign in at any moment, and must not publish this one's items. */
const sendAs =
  ({ principalId, workspaceId }: OrganizerScope): SendTeamRequest =>
  async (request) => {
    const owner = { userId: principalId, tenantId: workspaceId }
    const current = currentBoundIdentity()
    if (!current?.token || !sameIdentity(current, owner)) throw new Error("auth-identity-changed")
    return client.request({
      ...request,
      __caldrimoBoundIdentity: owner,
      __caldrimoBoundToken: current.token,
    })
  }

export const teamSyncEnv: TeamSyncEnv = {
  repos: getOpenOrganizer,
  transport: (scope) => (isTeamAvailable() ? createTeamTransport(sendAs(scope)) : null),
  hasNetwork,
  now: nowInstant,
  random: Math.random,
  setTimer(run, ms) {
    const timer = setTimeout(run, ms)
    return () => clearTimeout(timer)
  },
  onResume: onPhoneResume,
}
