/*
 * Checks the life of a shared database handle: counting holders, migrating, recovering a leftover
 * connection and one-shot databases. Handles built on the same test connections stand for
 * successive openings of one database, so what an earlier one wrote can be read by a later one.
 */
import { beforeEach, describe, expect, it, vi } from "vitest"
import { createConnectionAdapter } from "./connectionAdapter"
import { sqliteConsistencyState } from "./consistency"
import { createSqlExecutor } from "./executor"
import { SchemaTooNewError } from "./migrations"
import { createNativeDb, type NativeDbDeps } from "./nativeDb"
import { createTestConnections } from "./testing"
import type { Migration, SqlConnectionManager } from "./types"

const createNotes: Migration = {
  version: 1,
  up: (db) => db.run("CREATE TABLE notes (body TEXT)"),
}
const addDone: Migration = {
  version: 2,
  up: (db) => db.run("ALTER TABLE notes ADD COLUMN done INTEGER"),
}

function depsOf(sqlite: SqlConnectionManager): NativeDbDeps {
  return {
    sqlite,
    native: true,
    // Uses the real adapter and executor, so queueing and rollback take part in these tests.
    makeExecutor: (connection) => createSqlExecutor(createConnectionAdapter(connection)),
  }
}

beforeEach(() => {
  // The consistency check runs once per module lifetime; without this reset only the first test to
  // open a database would reach it.
  sqliteConsistencyState.consistencyChecked = false
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

describe("createNativeDb", () => {
  it("keeps one connection until its last holder releases it", async () => {
    const sqlite = createTestConnections()
    const db = createNativeDb({ name: "notes", migrations: [createNotes] })
    // The second call finds the database open and merely raises the holder count to 2, hence the
    // same executor.
    const [first, second] = await Promise.all([
      db.acquire(depsOf(sqlite)),
      db.acquire(depsOf(sqlite)),
    ])
    expect(second).toBe(first)

    await db.release()
    expect((await sqlite.isConnection("notes")).result).toBe(true)
    // Deliberately not awaited: the last release has to drain the queue before closing, and the
    // row read after reopening proves that it did.
    void first.transaction((tx) => tx.run("INSERT INTO notes VALUES ('queued')"))
    await db.release()
    expect((await sqlite.isConnection("notes")).result).toBe(false)

    const again = await db.acquire(depsOf(sqlite))
    expect(await again.all("SELECT body FROM notes")).toEqual([{ body: "queued" }])
  })

  it("leaves a database of a newer program untouched", async () => {
    const sqlite = createTestConnections()
    const newer = createNativeDb({ name: "notes", migrations: [createNotes, addDone] })
    const rows = await newer.acquire(depsOf(sqlite))
    await rows.run("INSERT INTO notes VALUES ('mine', 1)")
    await newer.release()

    // The database now stands at version 2, while this handle knows only version 1.
    const older = createNativeDb({ name: "notes", migrations: [createNotes] })
    const opening = older.acquire(depsOf(sqlite))
    await expect(opening).rejects.toBeInstanceOf(SchemaTooNewError)
    await expect(opening).rejects.toMatchObject({ found: 2, supported: 1 })

    // Opening again shows that the refused attempt kept both the row and the newer column.
    const reopened = await newer.acquire(depsOf(sqlite))
    expect(await reopened.all("SELECT * FROM notes")).toEqual([{ body: "mine", done: 1 }])
  })

  it("keeps the migrations before a failing one", async () => {
    const sqlite = createTestConnections()
    const broken: Migration = {
      version: 2,
      async up(db) {
        // This statement succeeds before the next one fails, so the table would remain if the
        // migration weren't rolled back as a whole.
        await db.run("CREATE TABLE half (x)")
        await db.run("no sql")
      },
    }
    const failing = createNativeDb({ name: "notes", migrations: [createNotes, broken] })
    await expect(failing.acquire(depsOf(sqlite))).rejects.toThrow()

    // Supports only version 1, so it would be refused as too old if the failed version 2 had been
    // recorded.
    const db = await createNativeDb({ name: "notes", migrations: [createNotes] }).acquire(
      depsOf(sqlite),
    )
    const tables = await db.all("SELECT name FROM sqlite_master WHERE name IN ('notes', 'half')")
    expect(tables).toEqual([{ name: "notes" }])
  })

  it("recovers a connection that the previous page left open", async () => {
    const sqlite = createTestConnections()
    await sqlite.createConnection("notes", false, "no-encryption", 1, false)
    // A rejected check makes foundBrokenConnections answer true, so connect goes straight to
    // creating a connection instead of reusing the one above.
    sqlite.checkConnectionsConsistency = () => Promise.reject(new Error("lost"))
    const db = createNativeDb({ name: "notes", migrations: [createNotes] })
    await expect(db.acquire(depsOf(sqlite))).resolves.toBeDefined()
  })

  it("starts a one-shot database empty, for one holder at a time", async () => {
    const sqlite = createTestConnections()
    const staging = createNativeDb({
      name: "staging",
      migrations: [createNotes],
      freshOnOpen: true,
    })
    const first = await staging.acquire(depsOf(sqlite))
    await first.run("INSERT INTO notes VALUES ('old')")
    // The first holder hasn't released yet, and a one-shot database is never shared.
    await expect(staging.acquire(depsOf(sqlite))).rejects.toThrow("base de un solo uso ya en uso")
    await staging.release()
    // Release only closes the database; the old row disappears because this acquire deletes the
    // file before migrating.
    const second = await staging.acquire(depsOf(sqlite))
    expect(await second.all("SELECT * FROM notes")).toEqual([])
    // Unlike release, this removes the file as well.
    await staging.discard()
    expect((await sqlite.isDatabase("staging")).result).toBe(false)
  })

  // A duplicate, a wrong order, a version not above 0 and a fraction. The extra brackets make each
  // list arrive as a single argument.
  it.each([[[1, 1]], [[2, 1]], [[0]], [[1.5]]])("refuses the versions %j", async (versions) => {
    const migrations = versions.map((version) => ({ ...createNotes, version }))
    const db = createNativeDb({ name: "notes", migrations })
    await expect(db.acquire(depsOf(createTestConnections()))).rejects.toThrow("fuera de orden")
  })
})
