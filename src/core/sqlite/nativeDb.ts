/*
 * Manages one named database for several holders. The first acquire connects, prepares and
 * migrates; later ones share its executor, and the last release drains, checkpoints and closes.
 * The handle's methods run one at a time through a queue, so none sees another's half-finished
 * state. Two variables carry that state between calls: the open database, and whether the last
 * close failed, in which case the next acquire doesn't simply reuse the connection.
 */
import { logger } from "@/core/log"
import { createQueue } from "@/core/queue"
import { foundBrokenConnections } from "./consistency"
import { runMigrations } from "./migrations"
import type { Migration, SqlConnection, SqlConnectionManager, SqlExecutor } from "./types"

export interface NativeDbSpec {
  name: string
  /** Absent where whoever opens the database runs its migrations. */
  migrations?: readonly Migration[]
  /** Deleted and created empty on every open; serves one holder at a time. */
  freshOnOpen?: boolean
}

export interface NativeDbDeps {
  sqlite: SqlConnectionManager
  makeExecutor(connection: SqlConnection): SqlExecutor
  /** Demand a write-ahead journal and checkpoint it. */
  native: boolean
}

export interface NativeDbHandle {
  acquire(deps: NativeDbDeps): Promise<SqlExecutor>
  release(): Promise<void>
  discard(): Promise<void>
  checkpoint(): Promise<void>
}

class NativeDbError extends Error {
  constructor(message: string) {
    super(message)
    this.name = "NativeDbError"
  }
}

interface OpenDatabase {
  deps: NativeDbDeps
  connection: SqlConnection
  executor: SqlExecutor
  /**
   * At least 1 for as long as the database is kept in `opened`.
   */
  holders: number
}

export function createNativeDb(spec: NativeDbSpec): NativeDbHandle {
  const { name, migrations, freshOnOpen = false } = spec
  const tag = `[${name}]`
  const inTurn = createQueue()
  let opened: OpenDatabase | null = null
  let closeFailed = false

  async function closeQuietly(sqlite: SqlConnectionManager): Promise<void> {
    try {
      await sqlite.closeConnection(name, false)
    } catch (error) {
      // The error stops here, since the caller's work is already done or has failed for its own
      // reason; the flag hands the matter to the next acquire.
      closeFailed = true
      logger.warn(`${tag} cierre con error; el próximo acquire recrea la conexión`, error)
    }
  }

  async function deleteFile(connection: SqlConnection): Promise<void> {
    if (!connection.delete)
      throw new NativeDbError(`${name}: freshOnOpen exige delete() en la conexión`)
    await connection.delete()
  }

  async function deleteQuietly(connection: SqlConnection): Promise<void> {
    await deleteFile(connection).catch((error) => {
      logger.warn(`${tag} no se pudo borrar la base de un solo uso`, error)
    })
  }

  async function createOpened(sqlite: SqlConnectionManager): Promise<SqlConnection> {
    const connection = await sqlite.createConnection(name, false, "no-encryption", 1, false)
    try {
      await connection.open()
    } catch (error) {
      // The connection exists although it didn't open; closing it frees the name for a later
      // attempt. The error from open is still the one thrown.
      await sqlite.closeConnection(name, false).catch((failure) => {
        logger.warn(`${tag} no se pudo cerrar la conexión tras un open fallido`, failure)
      })
      throw error
    }
    return connection
  }

  async function recreateOrphan(
    sqlite: SqlConnectionManager,
    firstError: unknown,
  ): Promise<SqlConnection> {
    try {
      await sqlite.closeConnection(name, false)
    } catch (error) {
      logger.warn(`${tag} no se pudo cerrar la conexión huérfana`, error)
      // The caller gets the error that began the recovery; the later one is only logged.
      throw firstError
    }
    try {
      return await createOpened(sqlite)
    } catch (error) {
      logger.warn(`${tag} el reintento tras cerrar la huérfana falló`, error)
      throw firstError
    }
  }

  async function connect(
    sqlite: SqlConnectionManager,
    recovering: boolean,
  ): Promise<SqlConnection> {
    // An existing connection is reused only if neither the consistency check nor an earlier close
    // has cast doubt on it.
    if (!recovering && !closeFailed && (await sqlite.isConnection(name, false)).result) {
      return sqlite.retrieveConnection(name, false)
    }
    try {
      return await createOpened(sqlite)
    } catch (error) {
      const text = error instanceof Error ? error.message : String(error)
      // Only a name already taken can be recovered from. After a failed close the old connection
      // is still there and is taken back; after a failed consistency check it is closed and
      // recreated; otherwise the error goes on.
      if (!text.includes("already exists")) throw error
      if (closeFailed) return sqlite.retrieveConnection(name, false)
      if (recovering) return recreateOrphan(sqlite, error)
      throw error
    }
  }

  async function prepare(
    { native }: NativeDbDeps,
    connection: SqlConnection,
    executor: SqlExecutor,
  ): Promise<void> {
    // Deleting goes through the open connection, which is then opened again on an empty file,
    // before the journal mode and the migrations are applied.
    if (freshOnOpen) {
      await deleteFile(connection)
      await connection.open()
    }
    if (native) {
      // SQLite answers with the mode now in force and raises no error if it kept another, so the
      // answer has to be compared.
      const [row] = await executor.all("PRAGMA journal_mode = WAL")
      const mode = row?.journal_mode
      if (String(mode).toLowerCase() !== "wal") {
        throw new NativeDbError(`${name}: journal_mode=${mode}, se exige wal`)
      }
    }
    if (!migrations) return
    await runMigrations(executor, migrations)
    const [row] = await executor.all("PRAGMA foreign_keys")
    if (Number(row?.foreign_keys) !== 1) {
      throw new NativeDbError(`${name}: foreign_keys no está activo`)
    }
  }

  async function checkpointNow({ deps, executor }: OpenDatabase): Promise<void> {
    if (!deps.native) return
    try {
      // The checkpoint below doesn't queue with transactions, so this empty one first waits for
      // those ahead of it.
      await executor.transaction(async () => undefined)
      const [row] = await executor.all("PRAGMA wal_checkpoint(TRUNCATE)")
      // SQLite reports 1 here when another reader or writer kept the checkpoint from completing;
      // that is logged and not treated as a failure.
      const busy = Number(row?.busy ?? 0)
      if (busy !== 0) logger.warn(`${tag} checkpoint incompleto (busy=${busy})`)
    } catch (error) {
      logger.warn(`${tag} checkpoint con error; los datos siguen en el WAL`, error)
    }
  }

  /** An empty transaction ends after every transaction queued before it. */
  async function drain({ executor }: OpenDatabase): Promise<void> {
    await executor
      .transaction(async () => undefined)
      .catch((error) => {
        // A failed drain must not keep the database from being closed.
        logger.warn(`${tag} drenaje con error; sigo`, error)
      })
  }

  return {
    acquire: (deps) =>
      inTurn(async () => {
        if (opened) {
          if (freshOnOpen) throw new NativeDbError(`${name}: base de un solo uso ya en uso`)
          opened.holders += 1
          return opened.executor
        }
        const connection = await connect(
          deps.sqlite,
          await foundBrokenConnections(deps.sqlite, name),
        )
        // Cleared only once a connection is in hand, so a failed connect leaves the flag for the
        // next try.
        closeFailed = false
        try {
          const executor = deps.makeExecutor(connection)
          await prepare(deps, connection, executor)
          // Set last, after preparation succeeded; a failure leaves nothing open and the next
          // acquire starts over.
          opened = { deps, connection, executor, holders: 1 }
          return executor
        } catch (error) {
          // Deleting needs the connection, so it comes before the close.
          if (freshOnOpen) await deleteQuietly(connection)
          await closeQuietly(deps.sqlite)
          throw error
        }
      }),

    release: () =>
      inTurn(async () => {
        // A release with nothing open does nothing, so the count can't fall below zero.
        if (!opened) return
        opened.holders -= 1
        // With two holders the first release takes the count from 2 to 1 and stops here; the
        // second reaches 0 and closes.
        if (opened.holders > 0) return
        const closing = opened
        opened = null
        // Queued transactions must finish before the checkpoint can include them, and both need
        // the connection still open.
        await drain(closing)
        await checkpointNow(closing)
        await closeQuietly(closing.deps.sqlite)
      }),

    discard: () =>
      inTurn(async () => {
        if (!freshOnOpen) {
          throw new NativeDbError(`${name}: discard() solo vale para una base de un solo uso`)
        }
        if (!opened) return
        const closing = opened
        // The count needs no look, as a one-shot database has a single holder. There is no
        // checkpoint either, because the file is about to be deleted.
        opened = null
        await drain(closing)
        await deleteQuietly(closing.connection)
        await closeQuietly(closing.deps.sqlite)
      }),

    checkpoint: () =>
      inTurn(async () => {
        if (opened) await checkpointNow(opened)
      }),
  }
}
