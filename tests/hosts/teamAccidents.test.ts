import { beforeEach, expect, it } from "vitest"
import { teamItemStatus } from "@/organizer/team/actions"
import { PEOPLE, type User } from "../../local-service/people"
import { teamOf } from "../../local-service/team/shared"
import { createTeamWorld, openTeamDevice, type TeamDevice, type TeamWorld } from "./teamDevices"

const [ROBIN, NOA] = PEOPLE as [User, User]
const DAY_MS = 86_400_000

let world: TeamWorld
let first: TeamDevice
let second: TeamDevice
let colleague: TeamDevice
/** On the first device; the second has adopted it. */
let note: { kind: "note"; id: string }
let copyId: string

beforeEach(async () => {
  world = createTeamWorld()
  first = await openTeamDevice(world, "first", ROBIN)
  second = await openTeamDevice(world, "second", ROBIN)
  colleague = await openTeamDevice(world, "colleague", NOA)
  for (const { actions } of [first, second, colleague]) await actions.activate("1")
  note = { kind: "note", id: (await first.store.notes.create({ content: "Mites" })).id }
  await first.actions.share(note)
  for (const { sync } of [first, second, colleague]) await sync()
  copyId = (await second.overview()).copies[0]!.teamItemId
  await second.actions.adopt(copyId)
})

const edit = async ({ store }: TeamDevice, content: string) => {
  const [own] = await store.notes.list()
  await store.notes.update(own!.id, { content })
}
const textOf = async ({ store }: TeamDevice) => (await store.notes.list())[0]?.content
const seenBy = async (device: TeamDevice) => {
  await device.sync()
  return (await device.overview()).copies.map(({ payload }) => payload)
}
const lose = (when: (method: string) => boolean) => {
  const good = world.carry
  world.carry = async (deliver, method, kill) => {
    if (when(method)) throw new Error("no answer")
    return good(deliver, method, kill)
  }
  return () => {
    world.carry = good
  }
}

it("withdraws a copy although the first request for it has grown too old", async () => {
  const heal = lose((method) => method === "POST")
  await first.actions.unshare(note)
  await first.sync()
  heal()
  world.time += 21 * DAY_MS
  await first.sync()
  expect(await seenBy(colleague)).toEqual([])
})

it("withdraws an item that the service took long ago without being heard", async () => {
  const shared = {
    kind: "note",
    id: (await first.store.notes.create({ content: "Buds" })).id,
  } as const
  await first.actions.share(shared)
  const good = world.carry
  world.carry = async (deliver) => {
    await deliver()
    throw new Error("no answer")
  }
  await first.sync()
  world.carry = async () => {
    throw new Error("no network")
  }
  world.time += 21 * DAY_MS
  await first.sync()
  await first.actions.unshare(shared)
  world.carry = good
  world.time += DAY_MS
  await first.sync()
  expect(await seenBy(colleague)).toEqual([{ title: null, content: "Mites" }])
})

it("asks again about a conflict whose answer has grown too old", async () => {
  await edit(second, "Mites, sprayed")
  await second.sync()
  await edit(first, "Mites, two plants removed")
  await first.sync()
  const [conflict] = (await first.overview()).conflicts
  await first.actions.resolve(conflict!, "server")
  const heal = lose(() => true)
  await first.sync()
  world.time += 21 * DAY_MS
  await first.sync()
  expect((await first.overview()).conflicts).toMatchObject([{ state: "open", isFromHere: true }])
  heal()
})

it("keeps a copy while a restore that is undone makes its item look deleted", async () => {
  let passing: Promise<void> | undefined
  const undone = first.store.transaction(async (tx) => {
    await first.store.notes.delete(note.id, tx)
    passing = first.sync()
    await new Promise((resolve) => setTimeout(resolve, 50))
    throw new Error("the file was damaged")
  })
  await expect(undone).rejects.toThrow("damaged")
  await passing
  expect(await seenBy(colleague)).toEqual([{ title: null, content: "Mites" }])
})

it("doesn't bring the team's version over unsent words, but asks", async () => {
  await edit(first, "Mites, sprayed")
  await first.sync()
  await second.sync()
  await edit(second, "Mites, two plants removed")
  await second.actions.bring(copyId)
  expect(await textOf(second)).toBe("Mites, two plants removed")
  await second.sync()
  expect((await second.overview()).conflicts).toMatchObject([
    { server: { content: "Mites, sprayed" }, incoming: { content: "Mites, two plants removed" } },
  ])
})

it("overwrites nothing that the team got after the user answered a conflict", async () => {
  await edit(first, "Mites, sprayed")
  await first.sync()
  await edit(second, "Mites, two plants removed")
  await second.sync()
  const [conflict] = (await second.overview()).conflicts
  const heal = lose((method) => method === "POST")
  await second.actions.resolve(conflict!, "merged", { title: null, content: "Mites, both" })
  heal()
  await first.sync()
  const [seen] = (await first.overview()).conflicts
  await first.actions.resolve(seen!, "merged", { title: null, content: "Mites, all three" })
  await first.sync()
  // Too late, its answer counts as a new edit, which the next pass finds.
  await second.sync()
  await second.sync()
  expect((await second.overview()).conflicts).toMatchObject([
    { server: { content: "Mites, all three" }, incoming: { content: "Mites, both" } },
  ])
})

it("asks again when the team's version changes in the moment of the answer", async () => {
  await edit(first, "Mites, sprayed")
  await first.sync()
  await edit(second, "Mites, two plants removed")
  await second.sync()
  const [conflict] = (await second.overview()).conflicts
  await edit(first, "Mites, sprayed twice")
  await first.sync()

  const good = world.carry
  world.carry = async (...request) => {
    world.carry = good
    // The changes are on their way, and the screen still shows the older version.
    await second.actions.resolve(conflict!, "merged", { title: null, content: "Mites, both" })
    return good(...request)
  }
  await second.sync()
  await second.sync()
  expect((await second.overview()).conflicts).toMatchObject([
    { server: { content: "Mites, sprayed twice" }, incoming: { content: "Mites, both" } },
  ])
})

it("stops all of a user's devices and takes the copies back, while everybody keeps their items", async () => {
  expect(await first.actions.disable()).toBe(true)
  expect(await seenBy(colleague)).toEqual([])
  await second.sync()
  expect((await second.overview()).state).toMatchObject({
    consent: "off",
    stopReason: "consent_revoked",
    revokePending: false,
  })
  expect([await textOf(first), await textOf(second)]).toEqual(["Mites", "Mites"])
})

it("asks once more, before a sign-out, for a stop that was never confirmed", async () => {
  const heal = lose(() => true)
  await first.actions.disable()
  expect(await first.confirmStop()).toBe(false)
  heal()
  expect(await first.confirmStop()).toBe(true)
  expect(await first.store.team.state.read()).toMatchObject({ revokePending: false })
  expect(await seenBy(colleague)).toEqual([])
})

it("ends a newer consent with no older stop, and stops where the tenant no longer shares", async () => {
  const heal = lose((method) => method === "POST")
  expect(await first.actions.disable()).toBe(false)
  expect(await first.actions.activate("1")).toBe("revoke_pending")
  heal()
  await second.actions.disable()
  expect(await second.actions.activate("1")).toBe("ok")
  expect(await first.actions.retryRevoke()).toBe(true)
  expect(await second.actions.serverStatus()).toMatchObject({ active: true, generation: 2 })

  teamOf(world.service, ROBIN.tenant_id).enabled = false
  await second.sync()
  expect((await second.overview()).state).toMatchObject({
    consent: "off",
    stopReason: "team_disabled",
    revokePending: false,
  })
  expect(await second.actions.activate("1")).toBe("tenant_disabled")
})

it("offers what the service refused without a known reason again, but not at once", async () => {
  const good = world.carry
  let refusals = 0
  world.carry = async (deliver, method, kill) => {
    if (method !== "POST") return good(deliver, method, kill)
    refusals += 1
    // Offered at once, it would be refused without end.
    if (refusals > 3) throw new Error("no answer")
    return { status: 404, data: {} }
  }
  await edit(first, "Mites, sprayed")
  for (let pass = 0; pass < 3; pass++) await first.sync()
  expect(refusals).toBe(1)
  expect(teamItemStatus(await first.overview(), note)).toBe("pending")
  await first.actions.unshare(note)
  await first.sync()
  world.carry = good
  world.time += 20 * 60_000
  await first.sync()
  expect(await seenBy(colleague)).toEqual([])
})

it("repeats at once what was put off while the clock was ahead", async () => {
  await edit(first, "Mites are back")
  const heal = lose((method) => method === "POST")
  world.time += 2 * DAY_MS
  await first.sync()
  heal()
  world.time -= 2 * DAY_MS
  await first.sync()
  expect(await seenBy(colleague)).toMatchObject([{ content: "Mites are back" }])
})

it("sends no words that were taken back before their turn came", async () => {
  const heal = lose((method) => method === "POST")
  for (const text of ["Mites, sprayed", "The landlord's number", "Mites"]) {
    await edit(first, text)
    await first.sync()
  }
  heal()
  const good = world.carry
  const seen: unknown[] = []
  world.carry = async (...request) => {
    const answer = await good(...request)
    seen.push(...[...teamOf(world.service, ROBIN.tenant_id).items.values()].map((i) => i.payload))
    return answer
  }
  world.time += 60_000
  await first.sync()
  await first.sync()
  expect(seen).toContainEqual({ title: null, content: "Mites, sprayed" })
  expect(seen).not.toContainEqual({ title: null, content: "The landlord's number" })
  expect(seen.at(-1)).toEqual({ title: null, content: "Mites" })
})

it("sends nothing of what was written and taken back without a network", async () => {
  world.hasNetwork = false
  for (const text of ["The landlord's number", "Mites"]) {
    await edit(first, text)
    await first.sync()
  }
  world.hasNetwork = true
  await first.sync()
  await colleague.sync()
  expect((await colleague.overview()).copies).toMatchObject([
    { revision: 1, payload: { content: "Mites" } },
  ])
})

it("asks again about a conflict whose answer gave way to that of another", async () => {
  const third = await openTeamDevice(world, "third", ROBIN)
  await third.actions.activate("1")
  await third.sync()
  await third.actions.adopt(copyId)
  await edit(first, "Mites, sprayed")
  await first.sync()
  await edit(second, "Mites, two plants removed")
  await edit(third, "Mites, lamp raised")
  await second.sync()
  await third.sync()
  const [one, other] = (await third.overview()).conflicts
  await third.actions.resolve(one!, "merged", { title: null, content: "Mites, one" })
  await third.actions.resolve(other!, "merged", { title: null, content: "Mites, both" })
  expect((await third.overview()).conflicts.map(({ state }) => state)).toEqual([
    "open",
    "resolving",
  ])
})

it("keeps the team's version, which the user chose, from words written here since", async () => {
  await edit(first, "Mites, sprayed")
  await first.sync()
  await edit(second, "Mites, two plants removed")
  await second.sync()
  await first.sync()
  // The first phone holds the team's version and adds to it, while the second one's was refused.
  await edit(first, "Mites, sprayed twice")
  const [conflict] = (await first.overview()).conflicts
  await first.actions.resolve(conflict!, "server")
  await first.sync()
  await edit(first, "Mites, and a new lamp")
  await first.actions.bring(copyId)
  await first.sync()
  expect(await seenBy(colleague)).toEqual([{ title: null, content: "Mites, sprayed" }])
  expect((await first.overview()).conflicts).toMatchObject([
    { server: { content: "Mites, sprayed" }, incoming: { content: "Mites, and a new lamp" } },
  ])
})
