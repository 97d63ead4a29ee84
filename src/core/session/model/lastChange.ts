import { type AuthUser, ownerKeyOfUser, type Session, SIGNED_OUT } from "./identity"

/** The last sign-in or sign-out, written where it survives a killed browser. */
export interface SessionChange {
  /** Who signed in; null when the session ended. */
  owner: string | null
  /** Counts the changes: the session document's own count tells whether it missed this one. */
  count: number
  /** Missing after a sign-out, and where key-value storage refused the session too. */
  session?: Session
}

/**
 * What a start has to go on with in place of the stored session, which the browser wrote too late;
 * null where it needn't change.
 */
export function missedSession(
  stored: Pick<SessionChange, "owner" | "count">,
  last: Partial<SessionChange> | null | undefined,
): Session | null {
  if (last?.owner === undefined || !isNewer(last, stored.count)) return null
  return sessionIn(last) ?? (stored.owner && stored.owner !== last.owner ? SIGNED_OUT : null)
}

export const isNewer = (
  last: Partial<SessionChange> | null | undefined,
  count: number,
): last is SessionChange => Number.isSafeInteger(last?.count) && Number(last?.count) > count

/** Null for anything but a whole session of the change's owner. */
function sessionIn({ owner, session }: Partial<SessionChange>): Session | null {
  const { user, token, refreshToken, firebaseUid } = session ?? {}
  if (!isText(token) || !isText(owner) || ownerKeyOfUser(user) !== owner) return null
  return {
    user: user as AuthUser,
    token,
    refreshToken: isText(refreshToken) ? refreshToken : null,
    firebaseUid: isText(firebaseUid) ? firebaseUid : null,
    isAuthenticated: true,
  }
}

const isText = (value: unknown): value is string => typeof value === "string" && value !== ""
