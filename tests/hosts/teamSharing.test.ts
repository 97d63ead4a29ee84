/*
 * Puts three simulated devices, two for one user and one for another, through random writes,
 * syncs, conflict answers and deletions while requests arrive late or their answers get lost. One
 * seeded generator feeds the world, the growers and the dice, so a draw added or removed anywhere
 * changes the rest of the run. The growers keep a ledger of the words written and those given up
 * on purpose. Once the network is good again, the devices sync until nothing moves, and then their
 * shared copies and that ledger are compared.
 */
import { expect, it } from "vitest"
import { PEOPLE, type User } from "../../local-service/people"
import { createTeamWorld, openTeamDevice, type TeamDevice } from "./teamDevices"

const STEPS = 400
const [ROBIN, NOA] = PEOPLE as [User, User]

/** The same numbers for the same seed. */
function seededRandom(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    // The unsigned shift turns the signed 32-bit result into 0 to 2 ** 32 - 1, so the quotient
    // stays below 1 and pick never indexes past the end.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

const wordsOf = (payload: object | null) =>
  payload && "content" in payload ? String(payload.content).split(" ") : []
const without = (words: string[], others: string[]) => words.filter((w) => !others.includes(w))

/** Growers who add a word of their own to a note now and then, and do all that sharing offers. */
function createGrowers(random: () => number) {
  const chance = (share: number) => random() < share
  // An empty list gives index 0 and so undefined, but still uses up one draw.
  const pick = <T>(all: readonly T[]): T | undefined => all[Math.floor(random() * all.length)]
  /** What somebody chose to give up, or deleted. */
  const discarded = new Set<string>()
  // Words by the device that wrote them. The device name and a running count, such as a0 and a1,
  // keep each word unique, so a missing one can be traced to its writer.
  const written = new Map<TeamDevice, string[]>()

  return {
    chance,
    pick,
    // Looks only in the writer's own store: a word counts as lost when none of its notes holds it
    // and nobody discarded it.
    lostBy: async (device: TeamDevice) => {
      const held = (await device.store.notes.list()).flatMap(wordsOf)
      return without(written.get(device) ?? [], [...held, ...discarded])
    },

    async write(device: TeamDevice) {
      const { notes } = device.store
      const words = written.get(device) ?? []
      written.set(device, words)
      const word = `${device.name}${words.length}`
      const note = chance(0.9) && pick(await notes.list())
      if (note) await notes.update(note.id, { content: `${note.content} ${word}` })
      else
        await device.actions.share({ kind: "note", id: (await notes.create({ content: word })).id })
      words.push(word)
    },

    // Returns false when no conflict can be answered, which ends the loop in bringAllInLine. With
    // ours "a0 a1" and theirs "a0 c0", the merged content is "a0 a1 c0"; choosing "server"
    // discards a1, and "incoming" discards c0.
    async answerConflict(device: TeamDevice, choice: "server" | "incoming" | "merged") {
      const { conflicts } = await device.overview()
      // Before its copy has been read, nobody can leave an item to the team.
      const conflict = pick(
        conflicts.filter(({ state, revision }) => state === "open" && revision !== null),
      )
      if (!conflict) return false
      const [theirs, ours] = [wordsOf(conflict.server), wordsOf(conflict.incoming)]
      const content = [...ours, ...without(theirs, ours)].join(" ")
      await device.actions.resolve(conflict, choice, { title: null, content })
      const lost = { server: without(ours, theirs), incoming: without(theirs, ours), merged: [] }
      for (const word of lost[choice]) discarded.add(word)
      return true
    },

    async takeOver({ actions, overview }: TeamDevice) {
      const copy = pick(
        (await overview()).copies.filter(
          ({ mine, leaving, localId, hasRemoteChanges }) =>
            mine && !leaving && (hasRemoteChanges || !localId),
        ),
      )
      if (!copy) return false
      await (copy.localId ? actions.bring(copy.teamItemId) : actions.adopt(copy.teamItemId))
      return true
    },

    async giveUp({ store, actions, sync }: TeamDevice) {
      const note = pick(await store.notes.list())
      if (!note) return
      // Unsharing adds nothing to the discarded words, so they must still be found in the writer's
      // store at the end.
      if (chance(0.5)) return actions.unshare({ kind: "note", id: note.id })
      await store.notes.delete(note.id)
      for (const word of wordsOf(note)) discarded.add(word)
      await sync()
    },
  }
}

it("three devices on a bad network agree in the end, and no sentence is lost", async () => {
  // Always the same run, so that nobody's change fails for another's fault; TEAM_SEED tries others.
  await run(Number(process.env.TEAM_SEED ?? 1))
})

async function run(seed: number): Promise<void> {
  const random = seededRandom(seed)
  const world = createTeamWorld(random)
  const growers = createGrowers(random)
  const { chance, pick } = growers
  const devices = [
    await openTeamDevice(world, "a", ROBIN),
    await openTeamDevice(world, "b", ROBIN),
    await openTeamDevice(world, "c", NOA),
  ]
  for (const { actions } of devices) expect(await actions.activate("1")).toBe("ok")

  const goodNetwork = world.carry
  const late: (() => Promise<unknown>)[] = []
  world.carry = async (deliver, method, kill) => {
    if (chance(0.7)) return deliver()
    // Of the requests that fail, half of the POSTs are kept to arrive later; half of the rest are
    // carried out now with their answer lost, and the others never arrive.
    if (method === "POST" && chance(0.5)) late.push(deliver)
    else if (chance(0.5)) await deliver()
    if (chance(0.3)) {
      kill()
      // Never settles, so the sync under way can only end through kill, which wins the race in the
      // device's sync.
      await new Promise(() => undefined)
    }
    throw new Error("no answer")
  }
  for (let step = 0; step < STEPS; step++) {
    // About one step in a hundred leaps 21 days ahead; the others take a minute.
    world.time += chance(0.01) ? 21 * 86_400_000 : 60_000
    const device = pick(devices)!
    const dice = random()
    if (dice < 0.35) await growers.write(device)
    else if (dice < 0.7) await device.sync()
    else if (dice < 0.8) await growers.takeOver(device)
    else if (dice < 0.9) {
      const choice = pick(["server", "incoming", "merged", "merged"] as const)!
      await growers.answerConflict(device, choice)
    } else if (dice < 0.98) await late.shift()?.()
    else await growers.giveUp(device)
  }

  world.carry = goodNetwork
  await bringAllInLine()
  const [first, ...others] = await Promise.all(devices.map((device) => device.overview()))
  const shared = ({ copies }: Awaited<ReturnType<TeamDevice["overview"]>>) =>
    copies.map(({ teamItemId, revision, payload }) => ({ teamItemId, revision, payload }))
  for (const other of others) expect(shared(other)).toEqual(shared(first!))
  for (const device of devices) {
    for (const { mine, localId, payload } of (await device.overview()).copies) {
      if (mine) expect(await device.store.notes.get(localId!)).toMatchObject(payload!)
    }
    expect(await growers.lostBy(device)).toEqual([])
  }

  async function bringAllInLine() {
    // Ends after two rounds in a row in which no device answered anything or had operations
    // pending. One such event sets quiet back to 0, so the count starts again with the next round.
    for (let quiet = 0, rounds = 0; quiet < 2; rounds++) {
      expect(rounds, "they never agree").toBeLessThan(200)
      world.time += 20 * 60_000
      quiet += 1
      for (const device of devices) {
        await device.sync()
        let answers = 0
        while (
          (await growers.answerConflict(device, "merged")) ||
          (await growers.takeOver(device))
        ) {
          quiet = 0
          expect(++answers, "an answer changes nothing").toBeLessThan(100)
          await device.sync()
        }
        if ((await device.overview()).pendingOps > 0) quiet = 0
      }
    }
  }
}
