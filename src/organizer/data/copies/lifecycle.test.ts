/*
 * Tests export, verification, restore and retiring on test databases. Files are damaged in two
 * ways: `forged` recomputes the digests after a change, so that the file passes verification and a
 * later check has to refuse it, while the verification tests leave the old digests in place.
 * Refused restores are followed by a look at the live data, which must be as before.
 */
import { beforeEach, describe, expect, it } from "vitest"
import { OrganizerAreaMissingError, OrganizerScopeError } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import {
  ANA,
  BEN,
  openTestOrganizer,
  openTestOrganizerDatabase,
} from "@/organizer/data/store/testing"
import { type OrganizerExportBundle, verifyOrganizerExport } from "./exportFile"
import { snapshotDigests } from "./snapshot"

const areas = new Set<string>()
/**
 * Reads the set at each call, so a test can still add an area after the store is open.
 */
const isRoomCurrent = async (id: string) => areas.has(id)

let store: OrganizerStore
beforeEach(async () => {
  areas.clear()
  areas.add("tent")
  ;({ store } = await openTestOrganizer({ isRoomCurrent }))
})

/** One of everything, tied together. */
async function fill({ tasks, events, notes, labels, reminders, preferences }: OrganizerStore) {
  const due = "2026-03-01T08:00:00Z"
  const task = await tasks.create({
    name: "Wäter",
    description: "two\nlitres",
    due_at: due,
    room_id: "tent",
  })
  // "gone" is not among the areas unless a test adds it; the event is stored with it all the same.
  await events.create({ description: "Harvest", starts_at: due, task_id: task.id, room_id: "gone" })
  await notes.create({ content: "🌱", title: null })
  const label = await labels.create("Tent")
  await labels.assign({ kind: "task", id: task.id }, label.id)
  // Gives two reminders, one for the task and one for the event.
  await reminders.alignWithItems()
  await preferences.set("arc_days", 30)
}

const exported = async () => (await store.lifecycle.exportData()).text

/** A file whose digests fit its changed content, as only a program could write it. */
async function forged(change: (bundle: OrganizerExportBundle) => void): Promise<string> {
  const bundle = JSON.parse(await exported()) as OrganizerExportBundle
  change(bundle)
  // Without new digests, each change would already fail as a "hash" fault and never reach the
  // restore.
  const { scopeRowSha256, tables } = await snapshotDigests(bundle.data)
  Object.assign(bundle.manifest, { scopeRowSha256, tables })
  return JSON.stringify(bundle)
}

describe("a copy", () => {
  it("brings everything back on a new device, with new reminder numbers", async () => {
    // With "gone" known, no area is missing and the restore needs no further option.
    areas.add("gone")
    await fill(store)
    await store.legacy.startEmpty()
    const first = await store.lifecycle.exportData()
    // One task, event, note, label and preference make 5, and the two reminders make 7. The
    // assigned label is not counted.
    expect(await store.lifecycle.countData()).toBe(7)

    const { store: other } = await openTestOrganizer({ isRoomCurrent })
    const restored = await other.lifecycle.restoreData(first.text)
    expect(restored.rows).toMatchObject({ tasks: 1, events: 1, notes: 1, item_labels: 1 })
    const second = await other.lifecycle.exportData()
    // Equal down to the reminder numbers, because the new database also counts from 1.
    expect(second.bundle.data).toEqual(first.bundle.data)
    expect(await other.scopeState.legacyChoice()).toBe("empty")

    const again = await other.lifecycle.restoreData(first.text, { replaceExisting: true })
    // The second restore retires reminders 1 and 2, and the new ones get 3 and 4: a retired number
    // is not given out again.
    expect(again.cancelledReminderNativeIds).toEqual([1, 2])
    expect(again.reminders.map(({ native_id }) => native_id)).toEqual([3, 4])
  })

  it("asks before it leaves out the link to a missing area", async () => {
    await fill(store)
    const text = await exported()
    const replaceExisting = true
    const refused = store.lifecycle.restoreData(text, { replaceExisting })
    await expect(refused).rejects.toBeInstanceOf(OrganizerAreaMissingError)
    expect((await store.events.list())[0]).toMatchObject({ room_id: "gone" })

    await store.lifecycle.restoreData(text, { replaceExisting, withoutMissingAreas: true })
    // Only the link to the missing area is cleared; the event itself and the task's link to "tent"
    // remain.
    expect((await store.events.list())[0]).toMatchObject({ room_id: null, description: "Harvest" })
    expect((await store.tasks.list())[0]).toMatchObject({ room_id: "tent" })
  })

  it("never loses area links while nobody knows which areas exist", async () => {
    await fill(store)
    // Opened without `isRoomCurrent`, so no area can be called missing, and `withoutMissingAreas`
    // must not be taken as leave to clear them all.
    const { store: closed } = await openTestOrganizer()
    const restoring = closed.lifecycle.restoreData(await exported(), { withoutMissingAreas: true })
    await expect(restoring).rejects.toThrow("Áreas locales no disponibles")
  })

  it("replaces data only when told to, also when they appear during the restore", async () => {
    const text = await exported()
    // A single preference is enough for the scope to count as holding data.
    await store.preferences.set("arc_days", 30)
    await expect(store.lifecycle.restoreData(text)).rejects.toThrow("falta confirmarlo")

    const { store: busy } = await openTestOrganizer({
      // The note is written after the first check found the scope empty, so only the second check,
      // inside the transaction, can refuse.
      openStaging: async () => {
        await busy.notes.create({ content: "written meanwhile" })
        return { exec: await openTestOrganizerDatabase(), dispose: async () => undefined }
      },
    })
    await expect(busy.lifecycle.restoreData(text)).rejects.toThrow("falta confirmarlo")
    expect(await busy.notes.list()).toHaveLength(1)
  })

  // Each file passes its digests. Staging sorts the rows and drops unknown members, so the first
  // two come back different; the object and the impossible day are refused while staging is
  // written.
  it.each<[string, (bundle: OrganizerExportBundle) => void, string]>([
    ["rows in another order", ({ data }) => data.tables.notes.reverse(), "no contiene lo mismo"],
    ["a foreign member", ({ data }) => (data.tables.notes[0]!.extra = 1), "no contiene lo mismo"],
    ["an object as a value", ({ data }) => (data.tables.notes[0]!.content = {}), "no admitido"],
    [
      "a day that doesn't exist",
      ({ data }) => (data.tables.notes[0]!.created_at = "2024-02-30T00:00:00.000000Z"),
      "instante no canónico o inexistente",
    ],
  ])("with %s changes nothing", async (_, change, message) => {
    // Two notes, since reversing a single one would change nothing.
    await store.notes.create({ content: "one" })
    await store.notes.create({ content: "two" })
    const before = (await store.lifecycle.exportData()).bundle.data
    // Replacing is confirmed, so the refusal can't come from the missing confirmation.
    const restoring = store.lifecycle.restoreData(await forged(change), { replaceExisting: true })
    await expect(restoring).rejects.toThrow(message)
    expect((await store.lifecycle.exportData()).bundle.data).toEqual(before)
  })

  // The digests stay as exported: a changed text keeps the count of 1 and fails on the hash,
  // whereas a removed note fails on the count, 0 against 1.
  it.each<[string, (bundle: OrganizerExportBundle) => void, string]>([
    ["shape", ({ manifest }) => Reflect.deleteProperty(manifest, "tables"), "faltan tablas"],
    [
      "shape",
      ({ manifest }) => Reflect.deleteProperty(manifest.tables, "legacy_origin"),
      "manifest incompleto en legacy_origin",
    ],
    [
      "shape",
      ({ data }) => Object.assign(data.tables, { team_links: [] }),
      "tabla desconocida: team_links",
    ],
    ["shape", ({ manifest }) => Object.assign(manifest, { media: ["a"] }), "declara media"],
    ["version", ({ manifest }) => Object.assign(manifest, { schemaVersion: 2 }), "versión"],
    ["hash", ({ data }) => (data.tables.notes[0]!.content = "changed"), "hash de notes"],
    ["hash", ({ data }) => data.tables.notes.pop(), "recuento de notes"],
  ])("is refused for its %s", async (reason, damage, message) => {
    await store.notes.create({ content: "one" })
    const bundle = JSON.parse(await exported()) as OrganizerExportBundle
    damage(bundle)
    const verifying = verifyOrganizerExport(JSON.stringify(bundle), ANA)
    await expect(verifying).rejects.toMatchObject({
      reason,
      message: expect.stringContaining(message),
    })
  })

  it("of another user is told from a broken one", async () => {
    const text = await exported()
    await expect(verifyOrganizerExport(text, BEN)).rejects.toBeInstanceOf(OrganizerScopeError)
    // Parsing comes before the scope, so broken text is a "shape" fault for any user.
    await expect(verifyOrganizerExport("{", BEN)).rejects.toMatchObject({ reason: "shape" })
  })
})

describe("retiring", () => {
  it("needs a copy of the very data, or a confirmed loss", async () => {
    await fill(store)
    const older = await exported()
    await store.notes.create({ content: "one more" })
    // Can be taken off the object, as neither uses `this`.
    const { retireData, countData } = store.lifecycle
    await expect(retireData({})).rejects.toThrow("exige un export verificable")
    // Confirming the loss doesn't excuse an outdated copy: one that is given must match the data.
    const loss = { verifiedExportText: older, confirmIrreversibleLoss: true }
    await expect(retireData(loss)).rejects.toThrow("vuelve a exportar")
    // The 7 of `fill` and the note added since.
    expect(await countData()).toBe(8)
    const { reminderNativeIds } = await retireData({ verifiedExportText: await exported() })
    expect(reminderNativeIds).toEqual([1, 2])
    expect(await countData()).toBe(0)
  })
})
