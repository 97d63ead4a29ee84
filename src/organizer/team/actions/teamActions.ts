import { bumpOrganizerVersion } from "@/organizer/data/runtime"
import { OrganizerNotFoundError, OrganizerValidationError } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { isTeamOn } from "@/organizer/data/teamRecords"
import {
  type ConsentRefusal,
  isTeamAvailable,
  readConsentAnswer,
  readStatusAnswer,
  requestTeamSync,
  revokeTeam,
  sendTeamRevoke,
  type TeamServerStatus,
  type TeamSyncEnv,
  type TeamTransport,
  teamSyncEnv,
} from "@/organizer/team/sync"
import { adopt, bring, removeCopy, resolve, share, type TeamWork, unshare } from "./itemActions"

export type TeamActivation = "ok" | "already_active" | "revoke_pending" | "closed" | ConsentRefusal

interface TeamActionsEnv extends Pick<TeamSyncEnv, "repos" | "transport"> {
  available: () => boolean
  sync: () => Promise<void>
  /** Done once the screens show it: until then they offer what was just done. */
  changed: () => Promise<void>
}

export type TeamActions = ReturnType<typeof createTeamActions>

/** All that a user can do about sharing. What concerns items is written here and sent later. */
export function createTeamActions(env: TeamActionsEnv) {
  async function withService<Result>(
    work: (store: OrganizerStore, transport: TeamTransport) => Promise<Result>,
    otherwise: Result,
  ): Promise<Result> {
    const store = await env.repos()
    const transport = store && env.transport(store.scope)
    return transport ? work(store, transport) : otherwise
  }

  async function announced<Result>(work: Promise<Result>): Promise<Result> {
    try {
      return await work
    } finally {
      const shown = env.changed()
      void env.sync()
      await shown
    }
  }

  const forItems =
    <Args extends unknown[]>(write: (work: TeamWork, ...args: Args) => Promise<void>) =>
    async (...args: Args): Promise<void> => {
      const store = await env.repos()
      if (!store) throw new OrganizerNotFoundError("organizer", "abierto")
      await announced(inTeam(store, (work) => write(work, ...args)))
    }

  return {
    available: env.available,

    serverStatus: () =>
      withService<TeamServerStatus | "unauthorized" | null>(
        async (_, transport) => readStatusAnswer(await transport.status()),
        null,
      ),

    activate: (noticeVersion: string) =>
      withService<TeamActivation>(
        (store, transport) => announced(activate(store, transport, noticeVersion)),
        "closed",
      ),

    /** True when the service has confirmed it; else the passes go on asking. */
    disable: () =>
      withService((store, transport) => announced(revokeTeam(store, transport, "user")), false),

    /** For a consent that the service kept when this device forgot it. */
    revokeOnServer: () =>
      withService(async (_, transport) => {
        const status = readStatusAnswer(await transport.status())
        if (status === null || status === "unauthorized") return false
        if (!status.active) return true
        const answer = await transport.revoke(status.generation, true)
        return answer.kind === "response" && answer.response.status === 200
      }, false),

    retryRevoke: () =>
      withService(async (store, transport) => {
        try {
          return await sendTeamRevoke(store, transport)
        } finally {
          await env.changed()
        }
      }, false),

    share: forItems(share),
    unshare: forItems(unshare),
    removeCopy: forItems(removeCopy),
    adopt: forItems(adopt),
    bring: forItems(bring),
    resolve: forItems(resolve),
  }
}

async function activate(
  { team }: OrganizerStore,
  transport: TeamTransport,
  noticeVersion: string,
): Promise<TeamActivation> {
  const state = await team.state.read()
  if (state?.revokePending) return "revoke_pending"
  if (state?.consent === "on") return "already_active"
  const status = readStatusAnswer(await transport.status())
  if (status === "unauthorized") return status
  if (status === null) return "unavailable"
  if (!status.tenantEnabled) return "tenant_disabled"
  const consent = readConsentAnswer(await transport.consent(noticeVersion))
  if (typeof consent === "string") return consent
  await team.state.activate({ generation: consent.generation, noticeVersion })
  return "ok"
}

async function inTeam(
  store: OrganizerStore,
  write: (work: TeamWork) => Promise<void>,
): Promise<void> {
  const state = await store.team.state.read()
  if (!isTeamOn(state)) throw new OrganizerValidationError("Team no está activo")
  const { transitionId } = state
  const done = await store.team.whileActive(transitionId, (tx) =>
    write({ store, tx, transitionId }),
  )
  if (!done.ok) throw new OrganizerValidationError("Team dejó de estar activo")
}

export const teamActions = createTeamActions({
  repos: teamSyncEnv.repos,
  transport: teamSyncEnv.transport,
  available: isTeamAvailable,
  sync: () => requestTeamSync(teamSyncEnv),
  changed: bumpOrganizerVersion,
})
