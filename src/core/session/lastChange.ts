import { logger } from "@/core/log"
import { durableTable, kvStorage } from "@/core/storage"
import { membersOf, ownerKeyOfUser, type Session } from "./model/identity"
import { isNewer, missedSession, type SessionChange } from "./model/lastChange"
import { isSessionStored, readSessionDocument } from "./sessionDocument"

const COUNT_KEY = "caldrimo-session-changes"
const LAST = "last"
const LONGEST_WAIT_MS = 10_000

const changes = durableTable<SessionChange>("caldrimo-session", "strict")
let lastKept = Promise.resolve(true)

/**
 * False when the last sign-in may end with the app. A full disk refuses only the note of it: the
 * browser takes the session document all the same, and loses it later.
 */
export const isSignInKept = () => lastKept

function storedCount(): number {
  const count = Number(kvStorage.getRaw(COUNT_KEY))
  return Number.isSafeInteger(count) ? count : 0
}

/**
 * Call it after the writing of the session document, which may be lost. Renewed tokens aren't
 * noted: one that comes late would bring an ended session back.
 */
export function noteSessionChange(session: Session): void {
  const owner = ownerKeyOfUser(session.user)
  const count = storedCount() + 1
  // A session that key-value storage refuses lasts only as long as the page.
  const isKept = kvStorage.setRaw(COUNT_KEY, String(count)) && isSessionStored()
  const last = { owner, count, ...(owner && isKept && { session: membersOf(session) }) }
  lastKept = withinTime(changes.write(new Map([[LAST, last]]))).then(
    () => isKept,
    (error) => {
      logger.warn("[session] the change of user wasn't noted", error)
      return false
    },
  )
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

/** The session, or its end, that was lost when the browser was killed; null when none was. */
export async function lostSession(): Promise<Session | null> {
  try {
    const last = (await withinTime(changes.readAll())).get(LAST)
    // Read only now: another tab may have signed in meanwhile.
    const owner = ownerKeyOfUser(readSessionDocument().user)
    const count = storedCount()
    const missed = missedSession({ owner, count }, last)
    if (isNewer(last, count)) kvStorage.setRaw(COUNT_KEY, String(last.count))
    return missed
  } catch (error) {
    logger.warn("[session] the last change of user can't be read", error)
    return null
  }
}

function withinTime<Result>(work: Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error("timed out")), LONGEST_WAIT_MS)
    work.then(resolve, reject)
  })
}
