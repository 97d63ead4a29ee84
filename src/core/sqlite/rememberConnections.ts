/*
 * Supplies the lookup half of a connection manager and hands out its map too, because adding and
 * removing entries is left to the caller.
 */
import type { SqlConnection, SqlConnectionManager } from "./types"

type Known = Pick<SqlConnectionManager, "isConnection" | "retrieveConnection">

/** Remembers connections by name, for hosts that don't do it themselves. */
export function rememberConnections(): Known & { connections: Map<string, SqlConnection> } {
  const connections = new Map<string, SqlConnection>()
  return {
    connections,
    isConnection: async (name) => ({ result: connections.has(name) }),
    async retrieveConnection(name) {
      const connection = connections.get(name)
      // An unknown name throws, so callers ask isConnection first when they aren't sure.
      if (!connection) throw new Error(`Connection ${name} does not exist`)
      return connection
    },
  }
}
