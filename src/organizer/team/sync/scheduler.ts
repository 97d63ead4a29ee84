import { logger } from "@/core/log"
import {
  bumpOrganizerVersion,
  useOrganizerStatusStore,
  useOrganizerVersionStore,
} from "@/organizer/data/runtime"
import {
  type CanonicalInstant,
  type OrganizerScope,
  parseCanonicalInstant,
} from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { isTeamOn } from "@/organizer/data/teamRecords"
import { confirmTeamStopBeforeSignOut } from "./confirmStop"
import { detectTeamChanges } from "./detectTeamChanges"
import type { TeamPassContext } from "./pass"
import { pullTeamChanges, refreshTeamConflicts } from "./pullTeamChanges"
import { pushTeamOutbox } from "./pushTeamOutbox"
import { revokeTeam, sendTeamRevoke } from "./revokeTeam"
import type { TeamTransport } from "./transport"

/** What team sharing needs from the rest of the app. */
export interface TeamSyncEnv {
  repos: () => Promise<OrganizerStore | null>
  /** Sends as this user and nobody else; null where nothing can be shared. */
  transport: (scope: OrganizerScope) => TeamTransport | null
  /** False only when it is certain that nothing can be sent. */
  hasNetwork: () => boolean
  now: () => CanonicalInstant
  random: () => number
  setTimer: (run: () => void, ms: number) => () => void
  onResume: (listener: () => void) => () => void
}

const PASS_INTERVAL_MS = 5 * 60_000
const RETRY_DELAY_MS = 30_000
const SHORTEST_DELAY_MS = 1000

let stopTimer: (() => void) | null = null
let failedRevokes = 0
let running: Promise<void> | null = null
let again = false

/** One exchange with the service. Gives the milliseconds until the next, or null if none is due. */
export async function runTeamSyncPass(env: TeamSyncEnv): Promise<number | null> {
  const store = await env.repos()
  const transport = store && env.transport(store.scope)
  const state = transport && (await store.team.state.read())
  if (!state) return null
  if (state.revokePending) return retryRevoke(store, transport)
  if (!isTeamOn(state)) return null

  const pass: TeamPassContext = {
    store,
    transport,
    now: env.now,
    random: env.random,
    onRevoke: async (reason) => {
      await revokeTeam(store, transport, reason)
      bumpOrganizerVersion()
    },
    onChanged: bumpOrganizerVersion,
  }
  // Without a network nothing else would tell the screens that an edit is waiting.
  if ((await detectTeamChanges(store)) > 0) bumpOrganizerVersion()
  // What was tried may have arrived and is repeated as it is. Untried, it can still be taken back.
  if (!env.hasNetwork()) return RETRY_DELAY_MS
  const { nextWake, paused } = await pushTeamOutbox(pass)
  const pulled = await pullTeamChanges(pass)
  if (pulled === "done") await refreshTeamConflicts(pass)
  if (pulled === "revoked") return null
  if (paused || pulled === "paused") return PASS_INTERVAL_MS
  const untilWake = nextWake ? msBetween(env.now(), nextWake) : PASS_INTERVAL_MS
  return Math.min(PASS_INTERVAL_MS, untilWake, pulled === "retry" ? RETRY_DELAY_MS : Infinity)
}

const msBetween = (from: CanonicalInstant, to: CanonicalInstant) =>
  parseCanonicalInstant(to).getTime() - parseCanonicalInstant(from).getTime()

async function retryRevoke(store: OrganizerStore, transport: TeamTransport) {
  if (await sendTeamRevoke(store, transport)) {
    failedRevokes = 0
    bumpOrganizerVersion()
    return null
  }
  failedRevokes += 1
  return RETRY_DELAY_MS * 2 ** Math.min(failedRevokes, 5)
}

/** Asked for during a pass, however often, it causes exactly one more. */
export function requestTeamSync(env: TeamSyncEnv): Promise<void> {
  again = true
  running ??= runPasses(env)
  return running
}

async function runPasses(env: TeamSyncEnv): Promise<void> {
  while (again) {
    again = false
    try {
      const delay = await runTeamSyncPass(env)
      if (delay !== null) schedulePass(env, delay)
    } catch (error) {
      logger.warn("[organizer] sincronizar Team falló", error)
      schedulePass(env, PASS_INTERVAL_MS)
    }
  }
  // At once: a request between here and the promise's end would otherwise be lost.
  running = null
}

function schedulePass(env: TeamSyncEnv, delay: number): void {
  stopTimer?.()
  const run = () => {
    stopTimer = null
    void requestTeamSync(env)
  }
  stopTimer = env.setTimer(run, Math.max(SHORTEST_DELAY_MS, delay))
}

/** Keeps shared items in step while an organizer is open. */
export function installTeamSync(env: TeamSyncEnv): () => void {
  const cancelTimer = () => {
    stopTimer?.()
    stopTimer = null
  }
  const syncWhileOpen = () => {
    if (useOrganizerStatusStore.getState().status.kind === "open") void requestTeamSync(env)
  }
  const stops = [
    useOrganizerStatusStore.subscribe(() => {
      cancelTimer()
      syncWhileOpen()
    }),
    useOrganizerVersionStore.subscribe(syncWhileOpen),
    env.onResume(syncWhileOpen),
    confirmTeamStopBeforeSignOut(env),
  ]
  syncWhileOpen()
  return () => {
    for (const stop of stops) stop()
    cancelTimer()
  }
}
