import { isEndToEndMode } from "@/core/config"
import { logger } from "@/core/log"
import {
  createConnectionAdapter,
  createSqlExecutor,
  foundBrokenConnections,
  type SqlConnection,
  type SqlConnectionManager,
} from "@/core/sqlite"
import {
  type AreasRepositories,
  areasDatabaseName,
  createAreasRepositories,
} from "@/places/database"
import type { AreasOpenEnv } from "./environment"

/** The repositories, and where a second set of them would find the same connection. */
export interface OpenAreas extends AreasRepositories {
  name: string
  sqlite: SqlConnectionManager
}

export async function openAreasDatabase(env: AreasOpenEnv, uid: string): Promise<OpenAreas> {
  const name = areasDatabaseName(uid)
  const web = env.target === "web" ? await env.webSqlite() : null
  const sqlite = web?.sqlite ?? (await env.nativeSqlite())
  const connection = await connect(sqlite, name, await foundBrokenConnections(sqlite, "areas"))
  try {
    const db = createSqlExecutor(createConnectionAdapter(connection, web?.onCommit(name)))
    if (!web) {
      const [row] = await db.all("PRAGMA journal_mode = WAL")
      logger.info("[areas] journal_mode", row?.journal_mode)
    }
    const repositories = await createAreasRepositories(db, {
      uuid: () => crypto.randomUUID(),
      now: () => new Date().toISOString(),
      onClose: async () => {
        try {
          // An empty transaction ends after every write that was asked for before.
          await db.transaction(async () => {})
        } finally {
          await sqlite.closeConnection(name, false)
        }
      },
    })
    if (isEndToEndMode()) await addFirstTestRoom(repositories)
    return { ...repositories, name, sqlite }
  } catch (error) {
    await sqlite.closeConnection(name, false).catch(() => {})
    throw error
  }
}

async function connect(
  sqlite: SqlConnectionManager,
  name: string,
  recovering: boolean,
): Promise<SqlConnection> {
  if (!recovering && (await sqlite.isConnection(name, false)).result) {
    return sqlite.retrieveConnection(name, false)
  }
  try {
    return await createConnection(sqlite, name)
  } catch (error) {
    if (!recovering || !String(error).includes("already exists")) throw error
    await sqlite.closeConnection(name, false).catch(() => {})
    return createConnection(sqlite, name)
  }
}

async function createConnection(
  sqlite: SqlConnectionManager,
  name: string,
): Promise<SqlConnection> {
  const connection = await sqlite.createConnection(name, false, "no-encryption", 1, false)
  try {
    await connection.open()
    return connection
  } catch (error) {
    await sqlite.closeConnection(name, false).catch(() => {})
    throw error
  }
}

async function addFirstTestRoom({ rooms }: AreasRepositories): Promise<void> {
  if ((await rooms.listRooms()).length > 0) return
  await rooms.createRoom({ name: "Test Room", mode: "2d", start_date: null })
}
