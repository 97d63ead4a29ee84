import { logger } from "@/core/log"
import { durableTable, kvStorage } from "@/core/storage"
import { ownerKeyOfUser } from "./model/identity"
import { isEndedSession, type SessionChange } from "./model/lastChange"
import { readSessionDocument } from "./sessionDocument"

const COUNT_KEY = "caldrimo-session-changes"
const LAST = "last"
const LONGEST_WAIT_MS = 10_000

const changes = durableTable<SessionChange>("caldrimo-session", "strict")

const storedCount = () => Number(kvStorage.getRaw(COUNT_KEY)) || 0

/** Call it together with the writing of the session document, which may be lost. */
export function noteSessionChange(owner: string | null): void {
  const count = storedCount() + 1
  kvStorage.setRaw(COUNT_KEY, String(count))
  changes
    .write(new Map([[LAST, { owner, count }]]))
    .catch((error) => logger.warn("[session] the change of user wasn't noted", error))
}

/**
 * Waits until the end that is about to come is safe: whoever reads that he is signed out may pull
 * the plug at once. The session document's own count stays, so that it is known to have missed it.
 */
export async function noteComingEnd(): Promise<void> {
  const end = { owner: null, count: storedCount() + 1 }
  await withinTime(changes.write(new Map([[LAST, end]]))).catch((error) =>
    logger.warn("[session] the end wasn't noted", error),
  )
}

/** Whether the session that this start found had ended before the browser was killed. */
export async function hasMissedItsEnd(): Promise<boolean> {
  try {
    const last = (await withinTime(changes.readAll())).get(LAST)
    // Read only now: another tab may have signed in meanwhile.
    const owner = ownerKeyOfUser(readSessionDocument().user)
    const count = storedCount()
    const isEnded = isEndedSession({ owner, count }, last)
    if (last && last.count > count) kvStorage.setRaw(COUNT_KEY, String(last.count))
    return isEnded
  } catch (error) {
    logger.warn("[session] the last change of user can't be read", error)
    return false
  }
}

function withinTime<Result>(work: Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error("timed out")), LONGEST_WAIT_MS)
    work.then(resolve, reject)
  })
}
