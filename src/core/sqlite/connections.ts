/*
 * Hands out a connection manager shared by its callers, built on the desktop bridge if there is
 * one and on the Capacitor plugin otherwise.
 */
import { getDesktopSqliteBridge } from "./capability"
import { createDesktopConnections } from "./desktopConnections"
import type { SqlConnectionManager } from "./types"

let manager: Promise<SqlConnectionManager> | null = null

export function getSqliteConnectionManager(): Promise<SqlConnectionManager> {
  // Keeping the promise lets simultaneous callers share one creation; a failure clears it, so the
  // next call tries again.
  manager ??= createManager().catch((error) => {
    manager = null
    throw error
  })
  return manager
}

async function createManager(): Promise<SqlConnectionManager> {
  const bridge = getDesktopSqliteBridge()
  if (bridge) return createDesktopConnections(bridge)
  const { CapacitorSQLite, SQLiteConnection } = await import("@capacitor-community/sqlite")
  return new SQLiteConnection(CapacitorSQLite) as unknown as SqlConnectionManager
}
