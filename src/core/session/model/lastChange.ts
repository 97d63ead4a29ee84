/** The last sign-in or sign-out, written where it survives a killed browser. */
export interface SessionChange {
  /** Who signed in; null when the session ended. */
  owner: string | null
  /** Counts the changes: the session document's own count tells whether it missed this one. */
  count: number
}

/** Whether a stored session is one that had already ended when the browser was killed. */
export function isEndedSession(
  stored: SessionChange,
  last: Partial<SessionChange> | null | undefined,
): boolean {
  if (!stored.owner || last?.owner === undefined || typeof last.count !== "number") return false
  return last.count > stored.count && last.owner !== stored.owner
}
