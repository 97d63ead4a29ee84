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
export async function confirmTeamStop(
  env: Pick<TeamSyncEnv, "repos" | "transport" | "setTimer">,
): Promise<boolean> {
  const store = await env.repos()
  const transport = store && env.transport(store.scope)
  if (!transport || !(await store.team.state.read())?.revokePending) return true
  return new Promise((resolve) => {
    const stopTimer = env.setTimer(() => resolve(false), LIMIT_MS)
    sendTeamRevoke(store, transport)
      .catch(() => false)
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
