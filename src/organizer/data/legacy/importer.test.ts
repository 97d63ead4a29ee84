/*
 * Runs the import of older records against a test store and reads the result back through its
 * repositories. The cases cover a full copy, a task whose area is missing, and malformed answers
 * that must leave nothing behind. Each refusal is checked twice: by its error and by a count of
 * zero stored records.
 */
import { beforeEach, describe, expect, it } from "vitest"
import { OrganizerAreaMissingError } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { openTestOrganizer } from "@/organizer/data/store/testing"

/**
 * Takes a single digit, since eleven zeros and one digit fill the last group of a UUID.
 */
const id = (last: number) => `2b9f6f0a-3c1d-4f6e-8b7a-00000000000${last}`
/**
 * A valid record at the edges: the name has 255 code points but 510 UTF-16 units, so it passes
 * only if length is counted by code point. The due date has an offset, so 10:00+01:00 must come
 * back as 09:00 UTC.
 */
const TASK = {
  column_index: 2,
  completed: true,
  created_at: "2025-01-01T00:00:00Z",
  description: "Two litres",
  due_date: "2025-02-01T10:00:00+01:00",
  duration_min: null,
  name: "🌱".repeat(255),
  notified_at: null,
  room_id: null as string | null,
  source_type: "csv",
  task_id: id(1),
  user_id: "ana",
}
const NOTE = {
  content: "EC 1.4",
  created_at: "2025-01-01T00:00:00Z",
  note_id: id(2),
  source_type: "ai",
  title: null,
  updated_at: "2025-01-02T00:00:00Z",
  user_id: "ana",
}

let store: OrganizerStore
// A new store for each test, because a finished import fixes the legacy choice. Each area asked
// about counts as missing.
beforeEach(async () => {
  ;({ store } = await openTestOrganizer({ isRoomCurrent: async () => false }))
})

describe("the copy of older records", () => {
  it("keeps their content and times and happens once", async () => {
    const payload = { tasks: [TASK], notes: [NOTE] }
    const report = await store.legacy.importPrivate(payload)
    expect(report).toEqual({
      received: { tasks: 1, notes: 1 },
      imported: { tasks: 1, notes: 1 },
      skipped: { tasks: 0, notes: 0 },
    })
    expect(await store.tasks.list()).toMatchObject([
      {
        name: TASK.name,
        due_at: "2025-02-01T09:00:00.000000Z",
        completed: true,
        source_type: "csv",
        column_index: 2,
        created_at: "2025-01-01T00:00:00.000000Z",
      },
    ])
    expect(await store.notes.list()).toMatchObject([{ updated_at: "2025-01-02T00:00:00.000000Z" }])
    // The first import set the choice, so the second is refused before it looks at any record.
    await expect(store.legacy.importPrivate(payload)).rejects.toThrow("ya está fijada")
  })

  it("asks before it leaves out a missing area, and fails as a whole", async () => {
    // Two tasks that differ in identifier and area; the first cites none, yet it must not be
    // copied either when the second is refused.
    const payload = { tasks: [TASK, { ...TASK, task_id: id(3), room_id: id(9) }], notes: [NOTE] }
    const refused = store.legacy.importPrivate(payload)
    await expect(refused).rejects.toBeInstanceOf(OrganizerAreaMissingError)
    expect(await store.lifecycle.countData()).toBe(0)
    // The choice stays open after a refusal, which is what allows the second attempt below.
    expect(await store.scopeState.legacyChoice()).toBeNull()
    // No transaction is passed: the importer refuses one when tasks cite an area.
    await store.legacy.importPrivate(payload, undefined, { withoutMissingAreas: true })
    expect((await store.tasks.list()).map(({ room_id }) => room_id)).toEqual([null, null])
  })

  // notified_at is null in TASK, so taking it out shows that a null member and an absent one are
  // treated differently.
  const { notified_at: _, ...incomplete } = TASK
  // Each payload fails at a different check, and toThrow looks for the text within the message.
  // The index in the message counts from 0: the bad note is the second, so it is "nota 1".
  it.each([
    [{ tasks: [], notes: [], events: [] }, "legacy paquete: campos no admitidos: events"],
    [{ tasks: [] }, "legacy paquete: faltan campos: notes"],
    [{ tasks: {}, notes: [] }, "legacy tasks: se esperaba una lista"],
    [{ tasks: [incomplete], notes: [] }, "legacy tarea 0: faltan campos: notified_at"],
    [
      { tasks: [{ ...TASK, user_id: "ben" }], notes: [] },
      "legacy tarea 0.user_id: registro de otro principal",
    ],
    [
      { tasks: [{ ...TASK, due_date: "2025-02-01" }], notes: [] },
      "legacy tarea 0.due_date: se exige un ISO",
    ],
    [
      { tasks: [{ ...TASK, task_id: id(1).toUpperCase() }], notes: [] },
      "legacy tarea 0.task_id: se esperaba un UUID",
    ],
    [{ tasks: [TASK, TASK], notes: [] }, "legacy tasks: identificador de origen repetido"],
    [
      { tasks: [], notes: [NOTE, { ...NOTE, content: "" }] },
      "legacy nota 1.content: longitud fuera de 1..Infinity",
    ],
  ])("refuses a wrong answer whole (%#)", async (payload, message) => {
    await expect(store.legacy.importPrivate(payload)).rejects.toThrow(message)
    expect(await store.lifecycle.countData()).toBe(0)
  })
})
