import { rememberConnections } from "../rememberConnections"
import type { SqlConnection, SqlConnectionManager } from "../types"
import type { WebSqlAnswer, WebSqlPresence, WebSqlRequest } from "./protocol"

type Call = Omit<WebSqlRequest, "id">
type Answer = Extract<WebSqlAnswer, { ok: true }>

function callWorker(): (call: Call) => Promise<Answer> {
  const waiting = new Map<number, { done: (answer: Answer) => void; fail: (e: Error) => void }>()
  let worker: Worker | null = null
  let lastId = 0
  let hasAnswered = false
  let broken: Error | null = null

  function start(): Worker {
    const started = new Worker(new URL("./sqliteWorker.ts", import.meta.url), { type: "module" })
    started.onmessage = ({ data }: MessageEvent<WebSqlAnswer>) => {
      hasAnswered = true
      const call = waiting.get(data.id)
      waiting.delete(data.id)
      if (data.ok) call?.done(data)
      else call?.fail(new Error(data.message))
    }
    started.onerror = (event) => {
      const error = new Error(event.message || "The browser's local database didn't start")
      // One that couldn't be loaded may be loaded later. Another can't take over from one that ran:
      // the rest of an open transaction would be written without its beginning.
      if (hasAnswered) broken = error
      else worker = null
      for (const { fail } of waiting.values()) fail(error)
      waiting.clear()
    }
    return started
  }

  function tellPresence(): void {
    worker?.postMessage({ isSeen: !document.hidden } satisfies WebSqlPresence)
  }

  // Safari puts hidden tabs and pages that were left to sleep, with the databases in their hands:
  // every later page would wait for them for ever. One that comes back has to begin anew.
  document.addEventListener("visibilitychange", tellPresence)
  window.addEventListener("pagehide", ({ persisted }) => {
    if (!persisted || !worker) return
    worker.terminate()
    broken = new Error("The page was left")
    window.addEventListener("pageshow", () => window.location.reload(), { once: true })
  })

  return (call) =>
    new Promise((done, fail) => {
      if (broken) return fail(broken)
      if (!worker) {
        worker = start()
        tellPresence()
      }
      lastId += 1
      waiting.set(lastId, { done, fail })
      worker.postMessage({ ...call, id: lastId })
    })
}

function createWebConnections(): SqlConnectionManager {
  const call = callWorker()
  const { connections, ...known } = rememberConnections()

  const connect = (db: string): SqlConnection => ({
    async open() {
      await call({ kind: "open", db })
    },
    execute: (sql) => call({ kind: "execute", db, sql }),
    run: (sql, values) => call({ kind: "execute", db, sql, values }),
    query: async (sql, values) => ({
      values: (await call({ kind: "query", db, sql, values })).rows,
    }),
    async delete() {
      await call({ kind: "delete", db })
    },
  })

  return {
    checkConnectionsConsistency: async () => ({ result: true }),
    ...known,
    isDatabase: async (name) => ({ result: (await call({ kind: "exists", db: name })).exists }),
    async createConnection(name) {
      if (connections.has(name)) throw new Error(`Connection ${name} already exists`)
      const connection = connect(name)
      connections.set(name, connection)
      return connection
    },
    async closeConnection(name) {
      await call({ kind: "close", db: name })
      connections.delete(name)
    },
  }
}

let manager: SqlConnectionManager | null = null

export async function initWebSqlite(): Promise<SqlConnectionManager> {
  if (!manager) {
    manager = createWebConnections()
    // Unasked, a browser may delete every database when the disk gets full.
    navigator.storage?.persist().catch(() => undefined)
  }
  return manager
}

/** A commit is durable when it returns here; other stores may have something left to write. */
export function makeWebOnCommit(_sqlite: SqlConnectionManager, _name: string): () => Promise<void> {
  return async () => undefined
}
