import { logger } from "@/core/log"
import type { SqlConnectionManager } from "./types"

export const sqliteConsistencyState = { consistencyChecked: false }

/**
 * Whether connections left over from an earlier page have to be made anew. Asked once per run, by
 * whichever local database opens first.
 */
export async function foundBrokenConnections(
  sqlite: SqlConnectionManager,
  name: string,
): Promise<boolean> {
  if (sqliteConsistencyState.consistencyChecked) return false
  sqliteConsistencyState.consistencyChecked = true
  try {
    const { result } = await sqlite.checkConnectionsConsistency()
    if (!result) logger.warn(`[${name}] el nativo cerró conexiones al comprobar la consistencia`)
    return false
  } catch (error) {
    logger.warn(`[${name}] consistencia de conexiones falló; recupero`, error)
    return true
  }
}
