/*
 * Keeps a list of the answers being written, for all users under one storage key. Each change
 * reads the list, filters it through `keepOthers` and writes it back whole, so entries of other
 * users survive.
 */
import type { SignedInIdentity } from "@/core/session"
import { kvStorage } from "@/core/storage"

const KEY = "caldrimo-local-ai-turn-journal"

/** An answer that is being written on this device. */
export interface TurnJournalEntry extends SignedInIdentity {
  turnId: string
  requestId: string
  state: "GENERATING"
  updatedAt: string
}

function keepOthers(isGone: (entry: TurnJournalEntry) => boolean): TurnJournalEntry[] {
  const stored = kvStorage.get<(TurnJournalEntry | null)[]>(KEY)
  // Anything but a list counts as empty and is overwritten by the next write.
  if (!Array.isArray(stored)) return []
  return stored.filter((entry) => entry !== null && !isGone(entry)) as TurnJournalEntry[]
}

/**
 * The device id plays no part, even if the identity passed in has one.
 */
const isOf = (entry: TurnJournalEntry, { tenantId, userId }: SignedInIdentity) =>
  entry.tenantId === tenantId && entry.userId === userId

export function recordTurnInJournal(entry: TurnJournalEntry): void {
  // Recording a turn again replaces its entry and moves it to the end.
  const others = keepOthers((one) => isOf(one, entry) && one.turnId === entry.turnId)
  kvStorage.set(KEY, [...others, entry])
}

export function removeTurnFromJournal(identity: SignedInIdentity, turnId: string): void {
  kvStorage.set(
    KEY,
    keepOthers((one) => isOf(one, identity) && one.turnId === turnId),
  )
}

export function clearTurnJournal(identity: SignedInIdentity): void {
  kvStorage.set(
    KEY,
    keepOthers((one) => isOf(one, identity)),
  )
}
