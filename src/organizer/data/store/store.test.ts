/*
 * Exercises a whole store on a migrated test database, opened anew before each test for the scope
 * of ana. The cases go through the store's repositories and use raw SQL just to count rows, to
 * spoil a stored value and to look past the guard. The clock steps on a second at every reading,
 * so later writes get later times and orders can be asserted exactly.
 */
import { beforeEach, describe, expect, it, vi } from "vitest"
import type { SqlExecutor } from "@/core/sqlite"
import type { TaskInput } from "@/organizer/data/records"
import { OrganizerScopeError, OrganizerValidationError } from "@/organizer/data/scope"
import type { OrganizerStore } from "./openOrganizerStore"
import { BEN, openTestOrganizer } from "./testing"

let db: SqlExecutor
let store: OrganizerStore
beforeEach(async () => {
  ;({ db, store } = await openTestOrganizer())
})

const WATERING: TaskInput = {
  name: "Water",
  description: "Two litres each",
  due_at: "2026-03-01T09:00:00+01:00",
}
const HARVEST = { starts_at: "2026-04-01T08:00:00Z", description: "Harvest" }

/**
 * Counts one principal's rows over the tables that have a principal_id column. They are found
 * through the schema, so a new one can't be overlooked, and the expected 14 fails as soon as one
 * is added or dropped. Table names can't be bound as parameters, hence the name inside the
 * statement.
 */
const rowsOf = async (scope: string) => {
  const tables = await db.all<{ name: string }>(
    "SELECT m.name FROM sqlite_schema m JOIN pragma_table_info(m.name) c ON c.name = 'principal_id' WHERE m.type = 'table'",
  )
  expect(tables).toHaveLength(14)
  const counts = await Promise.all(
    tables.map(({ name }) => db.all(`SELECT 1 FROM ${name} WHERE principal_id = ?`, [scope])),
  )
  return counts.flat().length
}

describe("tasks and events", () => {
  it("keep what was written, in UTC", async () => {
    // 10:00 at +01:00 is kept as 09:00 UTC, and a given created_at serves as the first updated_at
    // too.
    const task = await store.tasks.create({ ...WATERING, created_at: "2024-01-01T10:00:00+01:00" })
    expect(task).toEqual({
      id: expect.stringMatching(/^[0-9a-f-]{36}$/),
      room_id: null,
      name: "Water",
      description: "Two litres each",
      due_at: "2026-03-01T08:00:00.000000Z",
      completed: false,
      source_type: "manual",
      duration_min: null,
      column_index: 0,
      created_at: "2024-01-01T09:00:00.000000Z",
      updated_at: "2024-01-01T09:00:00.000000Z",
    })
    // A field that is undefined counts as not given, so the name stays.
    const done = await store.tasks.update(task.id, { completed: true, name: undefined })
    expect(done).toMatchObject({ name: "Water", completed: true })
    // Canonical instants all have the same width, so comparing them as text compares them in time.
    expect(done.updated_at > task.updated_at).toBe(true)
    // With nothing but undefined fields even updated_at stays as it was.
    expect(await store.tasks.update(task.id, { name: undefined })).toEqual(done)
  })

  // The first four are refused by checks that name the expected value, the other four by the
  // table's own CHECK constraints. Either way no row may be left behind.
  it.each([
    [{ name: 5 }, "se esperaba un texto"],
    [{ column_index: null }, "se esperaba un entero"],
    [{ completed: 1 }, "se esperaba un booleano"],
    [{ source_type: "robot" }, "valor fuera de la lista admitida"],
    [{ name: "" }, "CHECK constraint"],
    [{ name: "🌱".repeat(256) }, "CHECK constraint"],
    [{ duration_min: 10_081 }, "CHECK constraint"],
    [{ column_index: 50 }, "CHECK constraint"],
  ])("refuse %j", async (wrong, message) => {
    const writing = store.tasks.create({ ...WATERING, ...wrong } as TaskInput)
    await expect(writing).rejects.toThrow(message)
    expect(await store.tasks.list()).toEqual([])
  })

  it("never take a field's name into a statement", async () => {
    const { id } = await store.tasks.create(WATERING)
    // Two real columns that can't be edited, a piece of SQL, and a name that plain objects
    // inherit: a bare lookup in an object of allowed fields would find the last one.
    for (const field of ["id", "created_at", "name = 'x' --", "constructor"]) {
      const writing = store.tasks.update(id, { [field]: "x" })
      await expect(writing).rejects.toThrow(`campo no editable: ${field}`)
    }
    expect(await store.tasks.get(id)).toMatchObject({ name: "Water" })
  })

  it("are listed from a time on and up to another, which is left out", async () => {
    const at = (hour: number) => ({ ...HARVEST, starts_at: `2026-04-01T0${hour}:00:00Z` })
    // Created as 3, 1, 2, so the result proves the sorting as well as the range, which takes in
    // 01:00 and leaves out 03:00.
    for (const hour of [3, 1, 2]) await store.events.create(at(hour))
    const found = await store.events.list({
      from: "2026-04-01T01:00:00Z",
      to: new Date("2026-04-01T03:00:00Z"),
    })
    expect(found.map(({ starts_at }) => starts_at.slice(11, 13))).toEqual(["01", "02"])
  })

  it("lose a deleted task's reminder and labels, but not its events", async () => {
    const task = await store.tasks.create(WATERING)
    const event = await store.events.create({ ...HARVEST, task_id: task.id })
    const label = await store.labels.create("Tent")
    await store.labels.assign({ kind: "task", id: task.id }, label.id)
    const reminder = await store.reminders.schedule({ kind: "task", id: task.id }, task.due_at)

    // The delete hands back the native ids of the reminders that went with the task, since they
    // can't be looked up afterwards.
    const { reminderNativeIds } = await store.tasks.delete(task.id)
    expect(reminderNativeIds).toEqual([reminder.native_id])
    expect(await store.reminders.list()).toEqual([])
    expect(await store.labels.itemIds(label.id, "task")).toEqual([])
    expect(await store.events.get(event.id)).toMatchObject({ task_id: null })
    await expect(store.tasks.delete(task.id)).rejects.toThrow(`tarea ${task.id} no existe`)
  })
})

describe("notes, labels and preferences", () => {
  it("show the note changed last first", async () => {
    const first = await store.notes.create({ content: "one", title: "" })
    await store.notes.create({ content: "two" })
    // The clock has moved on since the second note was made, so this change brings the first one
    // to the top.
    await store.notes.update(first.id, { content: "one more" })
    expect((await store.notes.list()).map(({ content }) => content)).toEqual(["one more", "two"])
  })

  it("link a label once to an item that exists", async () => {
    const note = await store.notes.create({ content: "EC 1.4" })
    const item = { kind: "note", id: note.id } as const
    const label = await store.labels.create("riego")
    await store.labels.assign(item, label.id)
    // Assigning a second time is accepted and adds no second link; unassigning twice below is just
    // as harmless.
    await store.labels.assign(item, label.id)
    expect(await store.labels.forItem(item)).toEqual([label])
    expect(await store.labels.ofAll(item.kind)).toEqual(new Map([[item.id, [label]]]))
    // Label names are unique regardless of case, so "Riego" clashes with "riego".
    await expect(store.labels.create("Riego")).rejects.toThrow("UNIQUE")
    const missing = store.labels.assign({ kind: "task", id: "gone" }, label.id)
    await expect(missing).rejects.toMatchObject({ entity: "task", id: "gone" })
    await store.labels.unassign(item, label.id)
    await store.labels.unassign(item, label.id)
    expect(await store.labels.forItem(item)).toEqual([])
  })

  it("fall back to the default of a preference that can't be read", async () => {
    vi.spyOn(console, "warn").mockImplementation(() => undefined)
    await store.preferences.set("column_count", 12)
    await store.preferences.set("reminders_enabled", true)
    // Spoils the stored value behind the repository's back. Reading then gives the default false,
    // not the true that was set, and column_count keeps its 12.
    await db.run("UPDATE preferences SET value = 'true' WHERE key = 'reminders_enabled'")
    expect(await store.preferences.getAll()).toEqual({
      column_count: 12,
      arc_days: 90,
      reminders_enabled: false,
      reminders_show_title: false,
    })
    for (const [name, value] of [
      ["column_count", 12.5],
      ["arc_days", 60],
      ["theme", "dark"],
    ] as const) {
      // The casts take a wrong name and wrong values past the type check, so it's the run-time
      // check that must refuse them.
      const writing = store.preferences.set(name as "arc_days", value as number)
      await expect(writing).rejects.toBeInstanceOf(OrganizerValidationError)
    }
  })
})

describe("reminders", () => {
  it("keep their number when moved and are due again", async () => {
    const { id } = await store.tasks.create(WATERING)
    const first = await store.reminders.schedule({ kind: "task", id }, "2026-01-01T00:00:00Z")
    await store.reminders.markNotified(first.native_id, "2026-01-01T00:00:00Z")
    expect(await store.reminders.listDue("2026-01-02T00:00:00Z")).toEqual([])
    // Scheduling again for the same item moves its reminder instead of adding one, and empties
    // notified_at. A reminder is due at its very instant, not just after it.
    const moved = await store.reminders.schedule({ kind: "task", id }, "2026-01-02T00:00:00Z")
    expect(moved).toMatchObject({ native_id: first.native_id, notified_at: null })
    expect(await store.reminders.listDue("2026-01-02T00:00:00Z")).toEqual([moved])
  })

  it("follow the open tasks and events", async () => {
    const task = await store.tasks.create(WATERING)
    const event = await store.events.create(HARVEST)
    const times = async () =>
      (await store.reminders.list()).map(({ item_id, fire_at }) => [item_id, fire_at])

    // True means that something was changed, so a second run with nothing left to do gives false.
    expect(await store.reminders.alignWithItems()).toBe(true)
    expect(await store.reminders.alignWithItems()).toBe(false)
    expect(await times()).toEqual([
      [task.id, task.due_at],
      [event.id, event.starts_at],
    ])
    const [first] = await store.reminders.list()
    await store.reminders.markNotified(first!.native_id, "2026-03-01T08:00:00Z")
    // Moving a task whose reminder was already shown makes it pending again under the same number,
    // while completing the event takes its reminder away.
    await store.tasks.update(task.id, { due_at: "2026-05-01T00:00:00Z" })
    await store.events.update(event.id, { completed: true })
    expect(await store.reminders.alignWithItems()).toBe(true)
    expect(await store.reminders.list()).toEqual([
      { ...first, fire_at: "2026-05-01T00:00:00.000000Z", notified_at: null },
    ])
  })
})

describe("a scope", () => {
  it("sees and deletes only its own rows", async () => {
    // A second scope in the same database and the same workspace, told apart by the principal
    // alone.
    const { store: other } = await openTestOrganizer({}, BEN, db)
    for (const each of [store, other]) {
      const { id } = await each.tasks.create(WATERING)
      await each.events.create({ ...HARVEST, task_id: id })
      await each.notes.create({ content: "note" })
      await each.reminders.alignWithItems()
      await each.preferences.set("arc_days", 30)
    }
    const [foreign] = await other.tasks.list()
    await expect(store.tasks.delete(foreign!.id)).rejects.toThrow("tarea")
    await expect(store.events.create({ ...HARVEST, task_id: foreign!.id })).rejects.toThrow("tarea")

    const before = await rowsOf("ben")
    // The two are the task's reminder and the event's. Retiring must empty ana's rows in each
    // counted table and leave the number of ben's as it was.
    expect((await store.scopeState.retire()).reminderNativeIds).toHaveLength(2)
    expect(await rowsOf("ana")).toBe(0)
    expect(await rowsOf("ben")).toBe(before)
  })

  it("decides once about the older records", async () => {
    expect(await store.scopeState.legacyChoice()).toBeNull()
    await store.legacy.startEmpty()
    await expect(store.legacy.startEmpty()).rejects.toThrow("ya está fijada")
    // Retiring removes the scope's state as well, so the choice can't even be read until ensure
    // makes the state again, and then it is open once more.
    await store.scopeState.retire()
    await expect(store.scopeState.legacyChoice()).rejects.toThrow("ámbito greenhouse")
    await store.scopeState.ensure()
    expect(await store.scopeState.legacyChoice()).toBeNull()
  })

  it("stops in the middle of a transaction when another user signs in", async () => {
    let current = true
    const { db, store } = await openTestOrganizer({ isCurrent: () => current })
    const writing = store.transaction(async (tx) => {
      await store.tasks.create(WATERING, tx)
      // The user changes between two writes of one transaction: the second is refused and the
      // first rolled back. The raw database has to confirm that, as the store itself now refuses
      // to read.
      current = false
      await store.notes.create({ content: "too late" }, tx)
    })
    await expect(writing).rejects.toBeInstanceOf(OrganizerScopeError)
    await expect(store.tasks.list()).rejects.toBeInstanceOf(OrganizerScopeError)
    expect(await db.all("SELECT 1 FROM tasks")).toEqual([])
  })

  it("keeps a write only when the caller's transaction does", async () => {
    const writing = store.transaction(async (tx) => {
      await store.notes.create({ content: "gone" }, tx)
      // The note was written through tx, so this error undoes it and still reaches the caller.
      throw new Error("changed my mind")
    })
    await expect(writing).rejects.toThrow("changed my mind")
    expect(await store.notes.list()).toEqual([])
  })
})
