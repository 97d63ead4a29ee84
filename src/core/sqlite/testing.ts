import Database from "better-sqlite3"
import { createConnectionAdapter } from "./connectionAdapter"
import { createSqlExecutor } from "./executor"
import { rememberConnections } from "./rememberConnections"
import type { SqlConnection, SqlConnectionManager, SqlExecutor } from "./types"

/** A real SQLite in memory: `await runMigrations(openTestDatabase(), MIGRATIONS)`. */
export function openTestDatabase(): SqlExecutor {
  return createSqlExecutor(createConnectionAdapter(connectionTo(new Database(":memory:"))))
}

function connectionTo(database: Database.Database): SqlConnection {
  return {
    open: async () => undefined,
    execute: async (statements) => database.prepare(statements).run(),
    run: async (statement, values = []) => database.prepare(statement).run(...values),
    async query(statement, values = []) {
      const prepared = database.prepare(statement)
      if (prepared.reader) return { values: prepared.all(...values) as Record<string, unknown>[] }
      prepared.run(...values)
      return { values: [] }
    },
  }
}

/** Databases in memory behind the interface of the phone's plugin; they outlive their connection. */
export function createTestConnections(): SqlConnectionManager {
  const databases = new Map<string, Database.Database>()
  const { connections, ...known } = rememberConnections()

  function connect(name: string): SqlConnection {
    const open = () => {
      const known = databases.get(name) ?? new Database(":memory:")
      databases.set(name, known)
      return connectionTo(known)
    }
    return {
      open: async () => {
        open()
      },
      execute: async (statements) => open().execute(statements),
      run: async (statement, values) => open().run(statement, values),
      query: async (statement, values) =>
        // A database in memory has no write-ahead journal, which the phone demands.
        /journal_mode/i.test(statement)
          ? { values: [{ journal_mode: "wal" }] }
          : open().query(statement, values),
      async delete() {
        databases.get(name)?.close()
        databases.delete(name)
      },
    }
  }

  return {
    checkConnectionsConsistency: async () => ({ result: true }),
    ...known,
    isDatabase: async (name) => ({ result: databases.has(name) }),
    async createConnection(name) {
      if (connections.has(name)) throw new Error(`Connection ${name} already exists`)
      const connection = connect(name)
      connections.set(name, connection)
      return connection
    },
    async closeConnection(name) {
      if (!connections.delete(name)) throw new Error(`No available connection for ${name}`)
    },
  }
}
