import sqlite3InitModule, {
  type OpfsSAHPoolDatabase,
  type SAHPoolUtil,
  type Sqlite3Static,
} from "@sqlite.org/sqlite-wasm"
import { createQueue } from "@/core/queue"
import type { WebSqlAnswer, WebSqlPresence, WebSqlRequest } from "./protocol"
import { createTurns } from "./turns"

const OPEN_TRIES = 30
const OPEN_PAUSE_MS = 50
const LOOK_EVERY_MS = 4 * 60_000

const POOL_OPTIONS = {
  name: "caldrimo",
  initialCapacity: 16,
  forceReinitIfPreviouslyFailed: true,
  // Without this, a failed start deletes every database.
  preserveOnInitFailure: true,
}

// With a write-ahead log a commit waits for the disk once and not six times. Tabs can't share its
// index, so whoever has the turn holds the database alone. A short log is soon written over in place,
// which costs less than letting it grow.
const SETTINGS = `
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = WAL;
  PRAGMA wal_autocheckpoint = 200;
  PRAGMA foreign_keys = ON;
`

const databases = new Map<string, OpfsSAHPoolDatabase>()
let sqlite: Sqlite3Static | null = null
let pool: SAHPoolUtil | null = null
let busy = false

async function openPool(): Promise<void> {
  if (pool) {
    await pool.unpauseVfs()
    return
  }
  sqlite ??= await sqlite3InitModule()
  pool = await sqlite.installOpfsSAHPoolVfs(POOL_OPTIONS)
}

const turns = createTurns({
  name: "caldrimo-sqlite",
  canLeave: () => !busy && [...databases.values()].every((database) => !inTransaction(database)),
  leave() {
    for (const database of databases.values()) database.close()
    databases.clear()
    pool?.pauseVfs()
  },
  async enter() {
    // The files of a killed tab stay locked for a moment after its death.
    for (let tries = 1; ; tries++) {
      try {
        return await openPool()
      } catch (error) {
        if (tries === OPEN_TRIES) throw error
        await new Promise((resolve) => setTimeout(resolve, OPEN_PAUSE_MS))
      }
    }
  },
})

function inTransaction(database: OpfsSAHPoolDatabase): boolean {
  return sqlite?.capi.sqlite3_get_autocommit(database) === 0
}

async function databaseNamed(name: string, files: SAHPoolUtil): Promise<OpfsSAHPoolDatabase> {
  const known = databases.get(name)
  if (known) return known
  // Each open database may need a journal beside it.
  await files.reserveMinimumCapacity(Number(files.getFileCount()) + databases.size + 3)
  const database = new files.OpfsSAHPoolDb(pathOf(name))
  try {
    database.exec(SETTINGS)
  } catch (error) {
    // Left open, it would keep the other tabs out.
    database.close()
    throw error
  }
  databases.set(name, database)
  return database
}

const pathOf = (name: string) => `/${name}.sqlite`

function close(name: string): void {
  databases.get(name)?.close()
  databases.delete(name)
}

async function answer({ id, db, kind, sql = "", values }: WebSqlRequest): Promise<WebSqlAnswer> {
  await turns.take()
  const files = pool!
  switch (kind) {
    case "open":
      await databaseNamed(db, files)
      return { id, ok: true }
    case "execute":
    case "query": {
      const bind = values?.length ? values : undefined
      const rows = (await databaseNamed(db, files)).exec({
        sql,
        bind,
        rowMode: "object",
        returnValue: "resultRows",
      })
      return { id, ok: true, rows: kind === "query" ? rows : undefined }
    }
    case "close":
      close(db)
      return { id, ok: true }
    case "delete":
      close(db)
      files.unlink(pathOf(db))
      return { id, ok: true }
    case "exists":
      return { id, ok: true, exists: files.getFileNames().includes(pathOf(db)) }
  }
}

const inTurn = createQueue()

addEventListener("message", ({ data }: MessageEvent<WebSqlRequest | WebSqlPresence>) => {
  if ("isSeen" in data) return turns.keepTurn(data.isSeen)
  void inTurn(async () => {
    busy = true
    try {
      postMessage(await answer(data))
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error)
      postMessage({ id: data.id, ok: false, message } satisfies WebSqlAnswer)
    } finally {
      busy = false
      turns.offer()
    }
  })
})

// Chromium's private windows lose every file when nobody has looked into a folder for ten minutes:
// reading and writing open files doesn't count.
async function lookIntoFolder(): Promise<void> {
  const folder = await navigator.storage.getDirectory()
  await folder.keys().next()
}
setInterval(() => void lookIntoFolder().catch(() => undefined), LOOK_EVERY_MS)
