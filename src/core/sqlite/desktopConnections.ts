/*
 * Presents the desktop bridge as a connection manager. A connection holds little more than its
 * database name, which it sends along with every call. The map from rememberConnections answers
 * which names are open, and it changes only after the bridge has answered.
 */
import type { DesktopSqliteBridge } from "./capability"
import { rememberConnections } from "./rememberConnections"
import type { SqlConnection, SqlConnectionManager, SqlRow } from "./types"

export function createDesktopConnections(bridge: DesktopSqliteBridge): SqlConnectionManager {
  const { connections, ...known } = rememberConnections()

  function refuseTransaction(transaction?: boolean): void {
    // Only true is refused, before anything reaches the bridge; createConnectionAdapter passes
    // false.
    if (transaction) {
      throw new Error(
        "SQLite de escritorio: la transacción implícita por sentencia no está soportada",
      )
    }
  }

  function connect(db: string): SqlConnection {
    return {
      async open() {
        await bridge.call("open", { db })
      },
      async execute(statements, transaction) {
        refuseTransaction(transaction)
        return bridge.call("execute", { db, statements })
      },
      async run(statement, values = [], transaction) {
        refuseTransaction(transaction)
        return bridge.call("run", { db, statement, values })
      },
      query: async (statement, values = []) =>
        (await bridge.call("query", { db, statement, values })) as { values?: SqlRow[] },
    }
  }

  return {
    async checkConnectionsConsistency() {
      const names = [...connections.keys()]
      const answer = (await bridge.call("consistency", { names })) as { result?: boolean }
      // Only an explicit false forgets the names, and it forgets all of them, so isConnection then
      // answers false and callers create their connections anew.
      if (answer.result === false) connections.clear()
      return answer
    },
    ...known,
    isDatabase: async (name) =>
      (await bridge.call("isDatabase", { db: name })) as { result?: boolean },
    async createConnection(name, _encrypted, _mode, _version, readonly) {
      if (readonly) {
        throw new Error("SQLite de escritorio: las conexiones de solo lectura no están soportadas")
      }
      // The name is remembered only after the bridge agreed, so a refused creation leaves no entry
      // behind.
      await bridge.call("create", { db: name })
      const connection = connect(name)
      connections.set(name, connection)
      return connection
    },
    async closeConnection(name) {
      await bridge.call("close", { db: name })
      // A close that rejects never gets here, and the name stays known.
      connections.delete(name)
    },
  }
}
