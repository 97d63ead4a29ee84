import { Hono } from "hono"
import { toCanonicalInstant } from "@/organizer/data/scope"
import { openTestOrganizer } from "@/organizer/data/store/testing"
import { createTeamActions, loadTeamOverview } from "@/organizer/team/actions"
import {
  confirmTeamStop,
  createTeamTransport,
  runTeamSyncPass,
  type SendTeamRequest,
} from "@/organizer/team/sync"
import { World } from "../../local-service/memory"
import type { User } from "../../local-service/people"
import type { SessionEnv } from "../../local-service/session"
import { team } from "../../local-service/team"

type Deliver = () => Promise<{ status: number; data: unknown }>

export interface TeamWorld {
  service: World
  /** Milliseconds, the same for all devices. */
  time: number
  random: () => number
  /** What the devices know of it; `carry` decides what arrives. */
  hasNetwork: boolean
  /** Decides what becomes of a request; `kill` ends the app that waits for the answer. */
  carry: (deliver: Deliver, method: string, kill: () => void) => ReturnType<Deliver>
}

/** Other numbers each time, and the same ones in each run. */
function countingRandom() {
  let last = 0
  return () => {
    last = (last + 0.618033988749895) % 1
    return last
  }
}

export const createTeamWorld = (random = countingRandom()): TeamWorld => ({
  service: new World(),
  time: Date.UTC(2026, 0, 1),
  random,
  hasNetwork: true,
  carry: (deliver) => deliver(),
})

/** A user's phone with its own organizer, in touch with the stand-in of the service. */
export async function openTeamDevice(world: TeamWorld, name: string, user: User) {
  const service = new Hono<SessionEnv>()
    .use(async (c, next) => {
      c.set("user", user)
      await next()
    })
    .route("/", team.api!(world.service))

  let kill = () => {}
  const send: SendTeamRequest = ({ method, url, params = {}, data, headers }) => {
    const query = new URLSearchParams(
      Object.entries(params).map(([name, value]) => [name, String(value)]),
    )
    const deliver = async () => {
      const answer = await service.request(`${url}?${query}`, {
        method,
        ...(headers && { headers }),
        ...(data && { body: JSON.stringify(data) }),
      })
      return { status: answer.status, data: await answer.json() }
    }
    return world.carry(deliver, method, () => kill())
  }

  const now = () => toCanonicalInstant(new Date(world.time))
  const options = { now, uuid: () => `${name}-${world.random()}` }
  const scope = { principalId: user.id, workspaceId: user.tenant_id }
  const opened = await openTestOrganizer(options, scope)
  const device = { store: opened.store }
  const env = {
    repos: async () => device.store,
    transport: () => createTeamTransport(send),
    hasNetwork: () => world.hasNetwork,
    now,
    random: world.random,
    setTimer: () => () => undefined,
    onResume: () => () => undefined,
  }
  return Object.assign(device, {
    name,
    actions: createTeamActions({
      ...env,
      available: () => true,
      sync: async () => undefined,
      changed: async () => undefined,
    }),
    overview: () => loadTeamOverview(device.store),
    confirmStop: () => confirmTeamStop({ ...env, setTimer: () => () => undefined }),

    /** Who is killed while waiting for an answer starts anew from what is stored. */
    async sync() {
      const death = new Promise<"killed">((resolve) => {
        kill = () => resolve("killed")
      })
      if ((await Promise.race([runTeamSyncPass(env), death])) === "killed") {
        device.store = (await openTestOrganizer(options, scope, opened.db)).store
      }
    },
  })
}

export type TeamDevice = Awaited<ReturnType<typeof openTeamDevice>>
