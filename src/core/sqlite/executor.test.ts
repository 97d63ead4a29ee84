/*
 * Checks the executor's transactions and exclusive sections, mostly by what is left in the notes
 * table afterwards. Most cases use a test database; the failing onCommit uses a hand-made adapter,
 * which shows the exact statements sent.
 */
import { describe, expect, it, vi } from "vitest"
import { createSqlExecutor, ExclusiveExpiredError, ExclusiveTimeoutError } from "./executor"
import { openTestDatabase } from "./testing"
import type { SqlExecutor, SqlTransaction } from "./types"

async function openNotes(): Promise<SqlExecutor> {
  const db = openTestDatabase()
  await db.run("CREATE TABLE notes (body TEXT NOT NULL)")
  return db
}

const add = (db: SqlTransaction, body: string) =>
  db.run("INSERT INTO notes (body) VALUES (?)", [body])

const notes = async (db: SqlExecutor) =>
  (await db.all<{ body: string }>("SELECT body FROM notes ORDER BY rowid")).map(({ body }) => body)

/**
 * A promise that never settles, so that only the time limit can end the section waiting for it.
 */
const never = () => new Promise<never>(() => undefined)

describe("transaction", () => {
  it("undoes only the innermost level whose failure is caught outside", async () => {
    const db = await openNotes()
    await db.transaction(async (outer) => {
      await add(outer, "outer")
      await outer.transaction(async (middle) => {
        await add(middle, "middle")
        // The middle level catches this failure itself, so only savepoint sp_2 is rolled back,
        // while sp_1 and the outer BEGIN go on to be released and committed.
        const inner = middle.transaction(async (tx) => {
          await add(tx, "inner")
          throw new Error("no")
        })
        await expect(inner).rejects.toThrow("no")
      })
    })
    expect(await notes(db)).toEqual(["outer", "middle"])
  })

  it("runs one after another, also behind a failed one", async () => {
    const db = await openNotes()
    // Not awaited yet, so the second transaction is requested while this one is still pending.
    const failed = db.transaction(async (tx) => {
      await add(tx, "lost")
      throw new Error("first")
    })
    const kept = db.transaction((tx) => add(tx, "kept"))
    await expect(failed).rejects.toThrow("first")
    await kept
    expect(await notes(db)).toEqual(["kept"])
  })

  it("tells that a committed change couldn't be stored", async () => {
    vi.spyOn(console, "warn").mockImplementation(() => undefined)
    const execute = vi.fn(async () => undefined)
    const db = createSqlExecutor({
      execute,
      run: execute,
      query: async () => [],
      onCommit: () => Promise.reject(new Error("disk full")),
    })
    await expect(db.transaction(async () => 1)).rejects.toThrow("disk full")
    // No ROLLBACK follows: the failure comes after COMMIT, when there is nothing left to undo, yet
    // the caller still gets the error.
    expect(execute.mock.calls).toEqual([["BEGIN"], ["COMMIT"]])
  })
})

describe("exclusive", () => {
  it("holds back the statements of others until it ends", async () => {
    const db = await openNotes()
    const started = vi.fn()
    let proceed = () => {}
    const mayProceed = new Promise<void>((resolve) => {
      proceed = resolve
    })
    const section = db.exclusive(
      async (tx) => {
        await add(tx, "section")
        started()
        await mayProceed
        throw new Error("given up")
      },
      { timeoutMs: 5000 },
    )
    // The section now has an open transaction and a closed gate, which the next statement has to
    // meet.
    await vi.waitFor(() => expect(started).toHaveBeenCalled())
    // Had this insert slipped into the section's transaction, the rollback would have removed it
    // along with "section".
    const outside = add(db, "outside")
    proceed()
    await expect(section).rejects.toThrow("given up")
    await outside
    expect(await notes(db)).toEqual(["outside"])
  })

  it("rolls back after its time limit and refuses late statements", async () => {
    const db = await openNotes()
    let late: SqlTransaction | undefined
    const section = db.exclusive(
      async (tx) => {
        // Lets the section's executor escape, to be used after the section has ended.
        late = tx
        await add(tx, "too slow")
        await never()
      },
      { timeoutMs: 20 },
    )
    await expect(section).rejects.toBeInstanceOf(ExclusiveTimeoutError)
    await expect(add(late!, "late")).rejects.toBeInstanceOf(ExclusiveExpiredError)
    // This would hang if the timed-out section had left the gate closed.
    await add(db, "next")
    expect(await notes(db)).toEqual(["next"])
  })

  // One value below the minimum of 1, one that isn't an integer, and one just above the largest
  // limit of 2147483647.
  it.each([0, 1.5, 2_147_483_648])("refuses a time limit of %s ms", async (timeoutMs) => {
    const work = vi.fn()
    const db = await openNotes()
    await expect(db.exclusive(work, { timeoutMs })).rejects.toBeInstanceOf(RangeError)
    expect(work).not.toHaveBeenCalled()
  })
})
