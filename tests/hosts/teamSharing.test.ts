import { Hono } from "hono"
import { expect, it } from "vitest"
import { toCanonicalInstant } from "@/organizer/scope"
import { openTestOrganizer } from "@/organizer/store/testing"
import { createTeamActions, loadTeamOverview } from "@/organizer/teamActions"
import { createTeamTransport, runTeamSyncPass, type SendTeamRequest } from "@/organizer/teamSync"
import { World } from "../../local-service/memory"
import { PEOPLE, type User } from "../../local-service/people"
import type { SessionEnv } from "../../local-service/session"
import { team } from "../../local-service/team"

const STEPS = 400
const [ROBIN, NOA] = PEOPLE as [User, User]

/** The same numbers for the same seed. */
function createRandom(seed: number) {
  let state = seed
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  return {
    next,
    chance: (share: number) => next() < share,
    pick: <T>(all: readonly T[]): T | undefined => all[Math.floor(next() * all.length)],
  }
}

type Random = ReturnType<typeof createRandom>

/** A service that is reached over a network which loses, delays and repeats. */
function createNetwork(random: Random) {
  const world = new World()
  const late: (() => Promise<unknown>)[] = []
  const network = { isGood: true, deliverLate: async () => void (await late.shift()?.()) }

  const connect = (user: User, onKilled: () => void): SendTeamRequest => {
    const service = new Hono<SessionEnv>()
      .use(async (c, next) => {
        c.set("user", user)
        await next()
      })
      .route("/", team.api!(world))
    return async ({ method, url, params = {}, data, headers }) => {
      const deliver = async () => {
        const query = new URLSearchParams(
          Object.entries(params).map(([name, value]) => [name, String(value)]),
        )
        const answer = await service.request(`${url}?${query}`, {
          method,
          ...(headers && { headers }),
          ...(data && { body: JSON.stringify(data) }),
        })
        return { status: answer.status, data: await answer.json() }
      }
      if (network.isGood || random.chance(0.7)) return deliver()
      if (method === "POST" && random.chance(0.5)) late.push(deliver)
      else if (random.chance(0.5)) await deliver()
      if (random.chance(0.3)) {
        onKilled()
        await new Promise(() => undefined)
      }
      throw new Error("no answer")
    }
  }
  return { ...network, connect, network }
}

const wordsOf = (payload: object | null) =>
  payload && "content" in payload ? String(payload.content).split(" ") : []
const without = (words: string[], others: string[]) => words.filter((w) => !others.includes(w))

async function run(seed: number): Promise<void> {
  const random = createRandom(seed)
  const { network, connect } = createNetwork(random)
  let time = Date.UTC(2026, 0, 1)
  const now = () => toCanonicalInstant(new Date(time))
  /** What somebody chose to give up, or deleted. */
  const discarded = new Set<string>()

  async function createDevice(name: string, user: User) {
    let killed = () => {}
    const scope = { principalId: user.id, workspaceId: user.tenant_id }
    const uuid = () => `${name}-${random.next()}`
    const options = { now, uuid }
    let { db, store } = await openTestOrganizer(options, scope)
    const transport = () => createTeamTransport(connect(user, () => killed()))
    const env = {
      repos: async () => store,
      transport,
      now,
      random: random.next,
      setTimer: () => () => undefined,
      onResume: () => () => undefined,
    }
    const actions = createTeamActions({
      ...env,
      available: () => true,
      sync: async () => undefined,
      changed: () => undefined,
    })
    const written: string[] = []
    return {
      name,
      actions,
      written,
      get store() {
        return store
      },
      overview: () => loadTeamOverview(store),
      async write() {
        const word = `${name}${written.length}`
        const note = random.chance(0.9) && random.pick(await store.notes.list())
        if (note) await store.notes.update(note.id, { content: `${note.content} ${word}` })
        else
          await actions.share({
            kind: "note",
            id: (await store.notes.create({ content: word })).id,
          })
        written.push(word)
      },
      /** Whoever is killed while waiting for an answer starts anew from what is stored. */
      async sync() {
        const death = new Promise<"killed">((resolve) => {
          killed = () => resolve("killed")
        })
        if ((await Promise.race([runTeamSyncPass(env), death])) === "killed") {
          ;({ store } = await openTestOrganizer(options, scope, db))
        }
      },
      async answerConflict(choice: "server" | "incoming" | "merged") {
        const { conflicts } = await loadTeamOverview(store)
        const conflict = random.pick(conflicts.filter(({ state }) => state === "open"))
        if (!conflict) return false
        const [theirs, ours] = [wordsOf(conflict.server), wordsOf(conflict.incoming)]
        const content = [...ours, ...without(theirs, ours)].join(" ")
        await actions.resolve(conflict, choice, { title: null, content })
        const lost = { server: without(ours, theirs), incoming: without(theirs, ours), merged: [] }
        for (const word of lost[choice]) discarded.add(word)
        return true
      },
      async takeOver() {
        const { copies } = await loadTeamOverview(store)
        const offered = copies.filter(
          ({ mine, leaving, localId, hasRemoteChanges }) =>
            mine && !leaving && (hasRemoteChanges || !localId),
        )
        const copy = random.pick(offered)
        if (!copy) return false
        await (copy.localId ? actions.bring(copy.teamItemId) : actions.adopt(copy.teamItemId))
        return true
      },
      async giveUp() {
        const note = random.pick(await store.notes.list())
        if (!note) return
        if (random.chance(0.5)) return actions.unshare({ kind: "note", id: note.id })
        await store.notes.delete(note.id)
        for (const word of wordsOf(note)) discarded.add(word)
      },
    }
  }

  const devices = [
    await createDevice("a", ROBIN),
    await createDevice("b", ROBIN),
    await createDevice("c", NOA),
  ]
  for (const { actions } of devices) expect(await actions.activate("1")).toBe("ok")

  network.isGood = false
  for (let step = 0; step < STEPS; step++) {
    time += random.chance(0.01) ? 21 * 86_400_000 : 60_000
    const device = random.pick(devices)!
    const dice = random.next()
    if (dice < 0.35) await device.write()
    else if (dice < 0.7) await device.sync()
    else if (dice < 0.8) await device.takeOver()
    else if (dice < 0.9) {
      await device.answerConflict(random.pick(["server", "incoming", "merged", "merged"] as const)!)
    } else if (dice < 0.98) await network.deliverLate()
    else await device.giveUp().then(device.sync)
  }

  network.isGood = true
  for (let quiet = 0, rounds = 0; quiet < 2; rounds++) {
    expect(rounds, "they never agree").toBeLessThan(200)
    time += 20 * 60_000
    quiet += 1
    for (const device of devices) {
      await device.sync()
      while ((await device.answerConflict("merged")) || (await device.takeOver())) {
        quiet = 0
        await device.sync()
      }
      if ((await device.overview()).pendingOps > 0) quiet = 0
    }
  }

  const [first, ...others] = await Promise.all(devices.map((device) => device.overview()))
  const shared = ({ copies }: typeof first & object) =>
    copies.map(({ teamItemId, revision, payload }) => ({ teamItemId, revision, payload }))
  for (const other of others) expect(shared(other)).toEqual(shared(first!))
  for (const { store, written, overview } of devices) {
    for (const { mine, localId, payload } of (await overview()).copies) {
      if (mine) expect(await store.notes.get(localId!)).toMatchObject(payload!)
    }
    const held = (await store.notes.list()).flatMap(wordsOf)
    expect(without(written, [...held, ...discarded])).toEqual([])
  }
}

it("three devices on a bad network agree in the end, and no sentence is lost", async () => {
  const seed = Number(process.env.TEAM_SEED ?? Date.now() % 1_000_000)
  console.info(`TEAM_SEED=${seed}`)
  await run(seed)
})
