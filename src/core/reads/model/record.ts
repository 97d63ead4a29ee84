/** A cached query in the cache's own serialised form; only these members are relied on. */
export interface StoredQuery {
  queryKey: readonly unknown[]
  state: { status: "success"; dataUpdatedAt: number; data: unknown; [member: string]: unknown }
  [member: string]: unknown
}

export interface LegacyPending {
  count: number
  newestAt: number | null
  readable: boolean
}

export interface PersistedReadsRecord {
  v: 1
  slots: Record<string, StoredQuery>
  legacyPending?: LegacyPending
}

/** The place where a query's answer is kept between starts; null for all that isn't kept. */
export function persistedSlotOf(queryKey: readonly unknown[]): string | null {
  const [first, , third] = queryKey
  if (first === "devices" && queryKey.length === 1) return "devices"
  if (first === "overview-v2-snapshot-items") return "overview-snapshot"
  // Elements seven and eight bound a window the user zoomed into; only the live range is kept.
  if (first === "history-v2-lines" && queryKey[6] === null && queryKey[7] === null) {
    return `history:${third}`
  }
  return null
}

type Loose = Record<string, unknown>

function isObject(value: unknown): value is Loose {
  return typeof value === "object" && value !== null
}

function isStoredQuery(value: unknown): value is StoredQuery {
  if (!isObject(value) || !Array.isArray(value.queryKey) || !isObject(value.state)) return false
  const { status, dataUpdatedAt, data } = value.state
  return (
    status === "success" &&
    typeof dataUpdatedAt === "number" &&
    dataUpdatedAt > 0 &&
    data !== undefined
  )
}

function isLegacyPending(value: unknown): value is LegacyPending {
  return (
    isObject(value) &&
    typeof value.count === "number" &&
    (value.newestAt === null || typeof value.newestAt === "number") &&
    typeof value.readable === "boolean"
  )
}

export function emptyRecord(): PersistedReadsRecord {
  return { v: 1, slots: {} }
}

/** Keeps what is usable of a stored value and drops the rest. */
export function toRecord(value: unknown): PersistedReadsRecord {
  if (!isObject(value) || value.v !== 1 || !isObject(value.slots)) return emptyRecord()
  const record = emptyRecord()
  for (const [slot, query] of Object.entries(value.slots)) {
    if (isStoredQuery(query) && persistedSlotOf(query.queryKey) === slot) {
      record.slots[slot] = query
    }
  }
  if (isLegacyPending(value.legacyPending)) record.legacyPending = value.legacyPending
  return record
}

/** Counts the changes that an older build's whole-cache store still held back. */
export function summariseLegacyCache(text: string): LegacyPending {
  const unreadable = { count: 0, newestAt: null, readable: false }
  try {
    const mutations = JSON.parse(text)?.clientState?.mutations
    if (!Array.isArray(mutations)) return unreadable
    const times = mutations
      .map((mutation) => mutation?.state?.submittedAt)
      .filter((time): time is number => typeof time === "number" && time > 0)
    const newestAt = times.length ? Math.max(...times) : null
    return { count: mutations.length, newestAt, readable: true }
  } catch {
    return unreadable
  }
}
