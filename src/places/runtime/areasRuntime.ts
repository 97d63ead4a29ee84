import { logger } from "@/core/log"
import { createOwnedStore, type OwnedStatus } from "@/core/ownedStore"
import { resolveSqliteCapability, type SqlConnectionManager } from "@/core/sqlite"
import type { AreasRepositories } from "@/places/database"
import { type AreasOpenEnv, currentAreasEnv, currentUserId } from "./environment"
import { openAreasDatabase } from "./openDatabase"
import { type AreasStatus, useAreasStatusStore } from "./status"

let readEnv = currentAreasEnv
const waitingWrites = new Set<() => void>()

function capability() {
  const { target, pluginAvailable } = readEnv()
  return resolveSqliteCapability(target, pluginAvailable)
}

const areas = createOwnedStore({
  name: "areas",
  available: () => capability().ok,
  owner: () => {
    const uid = currentUserId()
    return uid === null ? null : { uid }
  },
  open: ({ uid }) => openAreasDatabase(readEnv(), uid),
  close: (database) => database.close(),
  lastWord() {
    for (const write of waitingWrites) write()
  },
})

areas.status.subscribe(({ status }) => useAreasStatusStore.getState().set(toAreasStatus(status)))

function toAreasStatus(status: OwnedStatus<unknown>): AreasStatus {
  switch (status.kind) {
    case "open":
      return { kind: "open" }
    case "unavailable": {
      const answer = capability()
      return answer.ok ? { kind: "closed" } : { kind: "unavailable", reasonKey: answer.reasonKey }
    }
    case "blocked": {
      const { reason, error } = status
      const isTooNew = reason === "schema-too-new" && error instanceof Error
      return { kind: "blocked", reason, detail: isTooNew ? error.message : String(error) }
    }
    default:
      return status
  }
}

export function openAreasAtBoot(env?: AreasOpenEnv): Promise<void> {
  if (env) readEnv = () => env
  return areas.open()
}

export const closeAreas = areas.close

/**
 * For a host that will put another file in the database's place: what is written into the old one
 * would be lost.
 */
export const withholdAreas = areas.withhold
export const giveAreasBack = areas.giveBack

export const getAreasRepositories: () => Promise<AreasRepositories | null> = areas.current

/** For a second set of statements on the same connection. */
export const getAreasNativeHandles: () => Promise<{
  sqlite: SqlConnectionManager
  name: string
} | null> = areas.current

export async function checkpointAreas(): Promise<void> {
  try {
    await (await areas.current())?.checkpoint()
  } catch (error) {
    logger.warn("[areas] wal_checkpoint falló", error)
  }
}

/** Before the areas of a user who leaves are closed, `write` can still ask for them. */
export function writeBeforeAreasClose(write: () => void): () => void {
  waitingWrites.add(write)
  return () => waitingWrites.delete(write)
}

/** Follows sign-ins and sign-outs from now on; the first open is the caller's. */
export const installAreasIdentityLifecycle = areas.follow
