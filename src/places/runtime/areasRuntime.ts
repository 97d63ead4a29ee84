import { isEndToEndMode } from "@/core/config"
import { logger } from "@/core/log"
import { useAuthStore } from "@/core/session"
import {
  resolveSqliteCapability,
  SchemaTooNewError,
  type SqlConnectionManager,
} from "@/core/sqlite"
import type { AreasRepositories } from "@/places/database"
import { type AreasOpenEnv, currentAreasEnv, currentUserId } from "./environment"
import { type OpenAreas, openAreasDatabase } from "./openDatabase"
import { type AreasStatus, useAreasStatusStore } from "./status"

let opened: OpenAreas | null = null
let withheldFrom: string | null = null
let queue: Promise<unknown> = Promise.resolve()

/** Opening, closing and handing out take turns, so nobody gets another user's areas. */
function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const result = queue.then(job)
  queue = result.catch(() => {})
  return result
}

const setStatus = (status: AreasStatus) => useAreasStatusStore.getState().set(status)

/** The environment is the one of the call: by the time the job runs, the user may have changed. */
export function openAreasAtBoot(env: AreasOpenEnv = currentAreasEnv()): Promise<void> {
  return inTurn(async () => {
    const capability = resolveSqliteCapability(env.target, env.pluginAvailable)
    if (!capability.ok) {
      await closeOpened()
      return setStatus({ kind: "unavailable", reasonKey: capability.reasonKey })
    }
    if (env.uid === null) {
      await closeOpened()
      return setStatus({ kind: "no-identity" })
    }
    if (env.uid === withheldFrom) return setStatus({ kind: "closed" })
    if (opened?.uid === env.uid) return setStatus({ kind: "open" })
    await closeOpened()
    try {
      opened = await openAreasDatabase(env, env.uid)
      if (isEndToEndMode()) await addFirstTestRoom(opened.repositories)
      setStatus({ kind: "open" })
    } catch (error) {
      logger.warn("[areas] apertura fallida", error)
      await closeOpened()
      setStatus(
        error instanceof SchemaTooNewError
          ? { kind: "blocked", reason: "schema-too-new", detail: error.message }
          : { kind: "blocked", reason: "error", detail: String(error) },
      )
    }
  })
}

export function closeAreas(): Promise<void> {
  return inTurn(async () => {
    await closeOpened()
    setStatus({ kind: "closed" })
  })
}

/**
 * For a host that will put another file in the database's place. Fails when the database couldn't be
 * closed, and nothing opens it for this user again until `giveAreasBack`: what is written into the
 * old file would be lost.
 */
export function withholdAreas(): Promise<void> {
  const uid = currentUserId()
  writeWaitingEdits()
  return inTurn(async () => {
    withheldFrom = uid
    const closing = opened
    opened = null
    setStatus({ kind: "closed" })
    await closing?.repositories.close()
  })
}

export async function giveAreasBack(): Promise<void> {
  withheldFrom = null
  await openAreasAtBoot()
}

export function getAreasRepositories(): Promise<AreasRepositories | null> {
  return inTurn(async () => opened?.repositories ?? null)
}

/** For a second set of statements on the same connection. */
export function getAreasNativeHandles(): Promise<{
  sqlite: SqlConnectionManager
  name: string
} | null> {
  return inTurn(async () => opened && { sqlite: opened.sqlite, name: opened.name })
}

export async function checkpointAreas(): Promise<void> {
  try {
    await opened?.repositories.checkpoint()
  } catch (error) {
    logger.warn("[areas] wal_checkpoint falló", error)
  }
}

const waitingWrites = new Set<() => void>()

/** Before the areas of a user who leaves are closed, `write` can still ask for them. */
export function writeBeforeAreasClose(write: () => void): () => void {
  waitingWrites.add(write)
  return () => waitingWrites.delete(write)
}

function writeWaitingEdits(): void {
  for (const write of waitingWrites) write()
}

/** Follows sign-ins and sign-outs from now on; the first open is the caller's. */
export function installAreasIdentityLifecycle(): () => void {
  let known = currentUserId()
  return useAuthStore.subscribe(() => {
    const uid = currentUserId()
    if (uid === known) return
    known = uid
    writeWaitingEdits()
    void (uid === null ? closeAreas() : openAreasAtBoot())
  })
}

async function closeOpened(): Promise<void> {
  const closing = opened
  opened = null
  try {
    await closing?.repositories.close()
  } catch (error) {
    logger.warn("[areas] cierre con error; sigo adelante", error)
  }
}

async function addFirstTestRoom({ rooms }: AreasRepositories): Promise<void> {
  if ((await rooms.listRooms()).length > 0) return
  await rooms.createRoom({ name: "Test Room", mode: "2d", start_date: null })
}
