/*
 * Reads a claim every two seconds until it is terminal, or owned and online, or 120 seconds have
 * passed. Each status is handled completely before the next read, and the last one is returned
 * with the timeout flag for the caller to interpret.
 */
import { isTerminalClaimStatus } from "../model/attempt"
import { type ClaimStatus, isOwnedAndOnline } from "../model/claimStatus"

export const CLAIM_BUDGET_MS = 120_000
const INTERVAL_MS = 2000

interface PollOptions {
  isActive: () => boolean
  /** Ends a read that outlasts the budget. */
  cancel: () => void
}

export interface PollResult {
  last: ClaimStatus | null
  timedOut: boolean
}

const isFinal = (status: ClaimStatus) =>
  isTerminalClaimStatus(status.status) || isOwnedAndOnline(status)

/** Follows a claim until it is decided, or its time is up. */
export async function pollClaimStatus(
  read: () => Promise<ClaimStatus>,
  onStatus: (status: ClaimStatus) => Promise<void>,
  { isActive, cancel }: PollOptions,
): Promise<PollResult> {
  const deadline = performance.now() + CLAIM_BUDGET_MS
  let last: ClaimStatus | null = null
  let timedOut = false
  const budget = setTimeout(() => {
    if (!isActive()) return
    timedOut = true
    cancel()
  }, CLAIM_BUDGET_MS)

  try {
    while (isActive() && !timedOut) {
      const status = await read().catch((error) => {
        // Cancelling makes a pending read fail; after a timeout or a newer action that is an
        // expected end, not an error.
        if (timedOut || !isActive()) return null
        throw error
      })
      if (!status || timedOut || !isActive()) break
      last = status
      await onStatus(status)
      if (isFinal(status)) return { last, timedOut: false }
      const remaining = deadline - performance.now()
      if (remaining <= 0) break
      // The last pause is cut to the time left: with 1500 ms remaining it waits 1500, not 2000.
      await new Promise((resolve) => setTimeout(resolve, Math.min(INTERVAL_MS, remaining)))
    }
    return { last, timedOut: timedOut || performance.now() >= deadline }
  } finally {
    clearTimeout(budget)
  }
}
