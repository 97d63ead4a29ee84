import type { TeamOutboxOp } from "@/organizer/data/teamRecords"

/** What the service is sent; its names are the service's. */
export interface TeamOpBody {
  op_id: string
  generation: number
  type: TeamOutboxOp["type"]
  item_id: string
  kind: TeamOutboxOp["kind"]
  base_revision: number | null
  payload?: unknown
  conflict_id?: string
  choice?: string
}

export function buildTeamOpBody(op: TeamOutboxOp, generation: number): TeamOpBody {
  return {
    op_id: op.opId,
    generation,
    type: op.type,
    item_id: op.teamItemId,
    kind: op.kind,
    base_revision: op.baseRevision,
    ...(op.payload !== null && { payload: JSON.parse(op.payload) }),
    ...(op.conflictId !== null && { conflict_id: op.conflictId }),
    ...(op.choice !== null && { choice: op.choice }),
  }
}

const FIRST_RETRY_MS = 2000
const LONGEST_RETRY_MS = 15 * 60_000

/** Doubles with each attempt; `random` spreads phones that failed together. */
export function retryDelay(attempts: number, random: number): number {
  const delay = Math.min(LONGEST_RETRY_MS, FIRST_RETRY_MS * 2 ** Math.max(0, attempts - 1))
  return Math.round(delay * (0.8 + 0.4 * random))
}
