import { toast } from "sonner"
import { addSignOutStep } from "@/core/session"
import { i18n } from "@/i18n"
import { sendTeamRevoke } from "./revokeTeam"
import type { TeamSyncEnv } from "./scheduler"

const LIMIT_MS = 4000

/**
 * A stop that the service hasn't confirmed leaves the copies with the team, and nobody but this user
 * can ask again. False when it still isn't confirmed after a short wait.
 */
export function confirmTeamStop(
  env: Pick<TeamSyncEnv, "repos" | "transport" | "setTimer">,
): Promise<boolean> {
  let isPending = false
  async function ask() {
    const store = await env.repos()
    const transport = store && env.transport(store.scope)
    if (!transport || !(await store.team.state.read())?.revokePending) return true
    isPending = true
    return sendTeamRevoke(store, transport)
  }
  return new Promise((resolve) => {
    // Also for an organizer that doesn't open: nobody must be kept from signing out.
    const stopTimer = env.setTimer(() => resolve(!isPending), LIMIT_MS)
    ask()
      .catch(() => !isPending)
      .then(resolve)
      .finally(stopTimer)
  })
}

/** The last chance to ask is before the sign-out, which may take long to be undone on this phone. */
export const confirmTeamStopBeforeSignOut = (env: TeamSyncEnv) =>
  addSignOutStep({
    async beforeSignOut() {
      if (!(await confirmTeamStop(env)))
        toast.warning(i18n.t("organizer.team.revoke_pending_notice"))
    },
    afterFailure: () => undefined,
  })
