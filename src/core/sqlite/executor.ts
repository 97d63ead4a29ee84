/*
 * Turns a plain statement adapter into an executor with transactions, nested savepoints and
 * exclusive sections under a time limit. Transactions and exclusive sections take turns in one
 * queue. Statements run directly on the executor don't queue; they heed only the gate, which an
 * exclusive section closes while it lasts. Once a commit has succeeded, onCommit runs, and its
 * failure reaches the caller although the data is committed.
 */
import { logger } from "@/core/log"
import { createQueue } from "@/core/queue"
import type { SqlAdapter, SqlExecutor, SqlTransaction, SqlValue } from "./types"

/**
 * The longest delay setTimeout can hold, a signed 32-bit number; a greater one would overflow and
 * fire almost at once.
 */
const LONGEST_TIMEOUT_MS = 2_147_483_647

export class ExclusiveTimeoutError extends Error {
  readonly code = "EXCLUSIVE_TIMEOUT"
  readonly timeoutMs: number

  constructor(timeoutMs: number) {
    super(`la sección exclusiva superó ${timeoutMs} ms`)
    this.name = "ExclusiveTimeoutError"
    this.timeoutMs = timeoutMs
  }
}

export class ExclusiveExpiredError extends Error {
  readonly code = "EXCLUSIVE_EXPIRED"

  constructor() {
    super("el ejecutor de la sección exclusiva ya no es válido")
    this.name = "ExclusiveExpiredError"
  }
}

function withParams(adapter: SqlAdapter, sql: string, params: readonly SqlValue[]): Promise<void> {
  return params.length === 0 ? adapter.execute(sql) : adapter.run(sql, [...params])
}

function transactionAt(adapter: SqlAdapter, depth: number): SqlTransaction {
  return {
    run: (sql, params = []) => withParams(adapter, sql, params),
    all: async <Row>(sql: string, params: readonly SqlValue[] = []) =>
      (await adapter.query(sql, [...params])) as Row[],
    async transaction(work) {
      // The outermost BEGIN passes depth 1, so the first nested level is sp_1 and one inside that
      // is sp_2.
      const savepoint = `sp_${depth}`
      await adapter.execute(`SAVEPOINT ${savepoint}`)
      try {
        const result = await work(transactionAt(adapter, depth + 1))
        await adapter.execute(`RELEASE ${savepoint}`)
        return result
      } catch (error) {
        // ROLLBACK TO undoes the changes but keeps the savepoint on the stack, so the RELEASE
        // after it is needed to remove it.
        await adapter.execute(`ROLLBACK TO ${savepoint}`)
        await adapter.execute(`RELEASE ${savepoint}`)
        throw error
      }
    },
  }
}

/** Lets statements through only while `isLive` says so. */
function guarded(adapter: SqlAdapter, isLive: () => boolean): SqlAdapter {
  // Asked anew at each statement, because the section may end between two of them; a statement
  // already handed on isn't called back.
  const check = () => {
    if (!isLive()) throw new ExclusiveExpiredError()
  }
  return {
    async execute(sql) {
      check()
      await adapter.execute(sql)
    },
    async run(sql, params) {
      check()
      await adapter.run(sql, params)
    },
    async query(sql, params) {
      check()
      return adapter.query(sql, params)
    },
  }
}

function timeLimit(timeoutMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const expired = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new ExclusiveTimeoutError(timeoutMs)), timeoutMs)
  })
  // The limit may pass while nobody waits for it.
  expired.catch(() => undefined)
  return {
    // Losing the race doesn't stop the work, which is why exclusive also has to cut off its
    // statements.
    within: <T>(work: Promise<T>) => Promise.race([work, expired]),
    stop: () => clearTimeout(timer),
  }
}

export function createSqlExecutor(adapter: SqlAdapter): SqlExecutor {
  const inTurn = createQueue()
  let gate: { opened: Promise<void>; open: () => void } | null = null
  // Direct statements already handed to the adapter, which an exclusive section lets finish before
  // its BEGIN.
  const running = new Set<Promise<unknown>>()

  async function plain<T>(statement: () => Promise<T>): Promise<T> {
    // A loop, since another section may have closed a new gate before this waiter gets to
    // continue.
    while (gate) await gate.opened
    const work = statement()
    // Nothing is awaited between passing the gate and this line, so a section that closes the gate
    // finds every started statement in the set.
    running.add(work)
    try {
      return await work
    } finally {
      running.delete(work)
    }
  }

  function closeGate(): void {
    let open = () => {}
    const opened = new Promise<void>((resolve) => {
      open = resolve
    })
    gate = { opened, open }
  }

  function openGate(): void {
    // The gate is cleared before its waiters wake, or their loop would find it still closed.
    const closed = gate
    gate = null
    closed?.open()
  }

  async function committed(warning: string): Promise<void> {
    if (!adapter.onCommit) return
    try {
      await adapter.onCommit()
    } catch (error) {
      logger.warn(warning, error)
      throw error
    }
  }

  return {
    run: (sql, params = []) => plain(() => withParams(adapter, sql, params)),
    all: <Row>(sql: string, params: readonly SqlValue[] = []) =>
      plain(() => adapter.query(sql, [...params])) as Promise<Row[]>,

    transaction: (work) =>
      inTurn(async () => {
        await adapter.execute("BEGIN")
        let result: Awaited<ReturnType<typeof work>>
        try {
          result = await work(transactionAt(adapter, 1))
          // Inside the try, so a failing COMMIT is rolled back too, whereas onCommit runs outside
          // it.
          await adapter.execute("COMMIT")
        } catch (error) {
          // SQLite may have rolled back by itself; the first failure is the one to tell.
          await adapter.execute("ROLLBACK").catch(() => undefined)
          throw error
        }
        await committed("[areas] onCommit falló: el dato está en la BD pero NO volcado")
        return result
      }),

    async exclusive(work, { timeoutMs }) {
      // Checked before queueing, so a bad limit fails without waiting and without calling the
      // work.
      if (!Number.isInteger(timeoutMs) || timeoutMs < 1 || timeoutMs > LONGEST_TIMEOUT_MS) {
        throw new RangeError(`timeoutMs debe ser un entero entre 1 y ${LONGEST_TIMEOUT_MS}`)
      }
      return inTurn(async () => {
        let live = true
        let open = false
        // The clock starts once the section has its turn, so time spent in the queue doesn't
        // count, but waiting for running statements does.
        const limit = timeLimit(timeoutMs)
        try {
          closeGate()
          // The gate is already closed, so no new statement can join these. Their failures belong
          // to their own callers and don't stop the section.
          await limit.within(Promise.allSettled(running))
          await adapter.execute("BEGIN")
          open = true
          const section = transactionAt(
            guarded(adapter, () => live),
            1,
          )
          const result = await limit.within(work(section))
          // Work may have left statements unawaited; from here they are refused instead of running
          // after the COMMIT.
          live = false
          await adapter.execute("COMMIT")
          // With the transaction over, a failing onCommit below skips the ROLLBACK.
          open = false
          await committed(
            "[sql] onCommit falló tras una sección exclusiva: el dato está en la BD pero NO volcado",
          )
          return result
        } catch (error) {
          // Must come before the ROLLBACK, or a late statement could run after it, outside the
          // transaction, and stay.
          live = false
          if (open) {
            await adapter.execute("ROLLBACK").catch((failure) => {
              logger.warn(
                "[sql] el ROLLBACK de la sección exclusiva falló: la transacción puede seguir abierta",
                failure,
              )
            })
          }
          throw error
        } finally {
          live = false
          limit.stop()
          // Needed after failures as well, otherwise direct statements would wait forever.
          openGate()
        }
      })
    },
  }
}
