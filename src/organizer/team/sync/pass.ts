import type { CanonicalInstant } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import type { TeamRevokeCode } from "@/organizer/data/teamRecords"
import type { TeamTransport } from "./transport"

/** What one round of exchange with the service works with. */
export interface TeamPassContext {
  store: OrganizerStore
  transport: TeamTransport
  now: () => CanonicalInstant
  /** From 0 to 1. */
  random: () => number
  /** The service no longer lets this user share. */
  onRevoke: (reason: TeamRevokeCode) => Promise<void>
  onChanged: () => void
}

/** How a reading from the service ended. Stale: sharing stopped or the user changed meanwhile. */
export type PullResult = "done" | "stale" | "revoked" | "paused" | "retry"
