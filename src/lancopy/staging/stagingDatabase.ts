/*
 * Opens a staging database in WAL mode, runs the areas' migrations on it and hands back an
 * executor with two ways to end. Until `openStagingDatabase` returns, it closes the connection
 * itself on failure. Afterwards that is up to the caller, through `finish` or `abort`, which both
 * let queued work end first.
 */
import { logger } from "@/core/log"
import {
  createConnectionAdapter,
  createSqlExecutor,
  foundBrokenConnections,
  runMigrations,
  type SqlConnection,
  type SqlConnectionManager,
  type SqlExecutor,
} from "@/core/sqlite"
import { AREAS_MIGRATIONS, areasDatabaseName } from "@/places/database"
import { StagingError } from "./errors"

/** The database that the desktop shell will put in the areas' place. */
export interface StagingDatabase {
  name: string
  exec: SqlExecutor
  /** Leaves one complete file behind, without a journal beside it. */
  finish: () => Promise<void>
  abort: () => Promise<void>
}

export const areasStagingName = (userId: string) => `${areasDatabaseName(userId)}_lan`

export function requireStagingName(name: string): void {
  // "areas_3f_lan" passes and "areas_3f" doesn't: without the suffix it could name the areas' own
  // database.
  if (/^(?:areas_[0-9a-f]{2,}|ombricrop_local)_lan$/.test(name)) return
  throw new StagingError("BAD_NAME", "el nombre no es el de una base de staging")
}

export async function openStagingDatabase(
  sqlite: SqlConnectionManager,
  name: string,
): Promise<StagingDatabase> {
  requireStagingName(name)
  await foundBrokenConnections(sqlite, "staging")
  // A connection still registered under this name is closed, so that the new one starts afresh.
  if ((await sqlite.isConnection(name, false)).result) await sqlite.closeConnection(name, false)
  const connection = await sqlite.createConnection(name, false, "no-encryption", 1, false)
  try {
    await connection.open()
    return { name, ...(await prepare(connection, () => sqlite.closeConnection(name, false))) }
  } catch (error) {
    // Only logged, so that the caller gets the error that stopped the opening.
    await sqlite.closeConnection(name, false).catch((failure) => {
      logger.warn("[staging] el cierre de la conexión de staging falló", failure)
    })
    throw error
  }
}

async function prepare(
  connection: SqlConnection,
  close: () => Promise<void>,
): Promise<Omit<StagingDatabase, "name">> {
  const exec = createSqlExecutor(createConnectionAdapter(connection))
  const [journal] = await exec.all("PRAGMA journal_mode = WAL")
  // SQLite doesn't raise an error when it can't switch; it answers with the mode in effect, so the
  // answer has to be compared.
  if (String(journal?.journal_mode).toLowerCase() !== "wal") {
    throw new StagingError("WAL_NOT_ENABLED", "la base de staging no pasó a WAL")
  }
  await runMigrations(exec, AREAS_MIGRATIONS)
  // An empty transaction ends after every one that was asked for before.
  const drain = () => exec.transaction(async () => undefined)
  return {
    exec,
    async finish() {
      await drain()
      const [checkpoint] = await exec.all("PRAGMA wal_checkpoint(TRUNCATE)")
      // A missing row gives NaN and counts as busy too. The connection is still open after this
      // error, so the caller has to `abort`.
      if (Number(checkpoint?.busy) !== 0) {
        throw new StagingError("CHECKPOINT_BUSY", "el checkpoint no pudo completarse")
      }
      await close()
    },
    async abort() {
      // A failed drain must not keep the connection from being closed.
      await drain().catch((error) => {
        logger.warn("[staging] drenar la cola antes de abortar falló", error)
      })
      await close()
    },
  }
}
