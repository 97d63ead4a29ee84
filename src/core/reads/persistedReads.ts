import { dehydrate, hydrate, type Query, type QueryClient } from "@tanstack/react-query"
import { create } from "zustand"
import { logger } from "@/core/log"
import type { ReadCacheIdentity } from "./model/identity"
import {
  emptyRecord,
  type PersistedReadsRecord,
  persistedSlotOf,
  type StoredQuery,
  summariseLegacyCache,
  toRecord,
} from "./model/record"
import { readCacheQueryHash } from "./queryClient"

export const LEGACY_READ_CACHE_KEY = "caldrimo-rq-cache"

interface WriteStatus {
  okAt: number | null
  failedAt: number | null
}

/** When each identity's reads were last written, and last refused by the storage. */
export const usePersistedReadsStatusStore = create<Record<string, WriteStatus>>(() => ({}))

export function persistedReadsKey(identity: ReadCacheIdentity): string {
  return `caldrimo-reads:v1:${encodeURIComponent(identity.key)}`
}

/** Reads are saved every few seconds: only another tab's text has to be parsed again. */
let known = { text: "null", record: emptyRecord() }

export function readPersistedReads(
  identity: ReadCacheIdentity,
  storage: Storage,
): PersistedReadsRecord {
  try {
    const text = storage.getItem(persistedReadsKey(identity)) ?? "null"
    if (text !== known.text) known = { text, record: toRecord(JSON.parse(text)) }
    return { ...known.record, slots: { ...known.record.slots } }
  } catch {
    logger.warn("[persisted-reads] unreadable record ignored")
    return emptyRecord()
  }
}

function writeRecord(
  identity: ReadCacheIdentity,
  record: PersistedReadsRecord,
  storage: Storage,
): boolean {
  try {
    const text = JSON.stringify(record)
    storage.setItem(persistedReadsKey(identity), text)
    known = { text, record }
    return true
  } catch {
    return false
  }
}

function newestPerSlot(cache: QueryClient, shown: ReadonlySet<Query>): Map<string, Query> {
  const chosen = new Map<string, Query>()
  for (const query of cache.getQueryCache().getAll()) {
    const slot = persistedSlotOf(query.queryKey)
    const { data, dataUpdatedAt } = query.state
    if (!slot || data === undefined || dataUpdatedAt <= 0) continue
    if (!query.getObserversCount() && !shown.has(query)) continue
    if (dataUpdatedAt > (chosen.get(slot)?.state.dataUpdatedAt ?? 0)) chosen.set(slot, query)
  }
  return chosen
}

/**
 * Saves what screens show, or have `shown` since the last time. False only when the storage refused
 * the write; the record before it then remains.
 */
export function savePersistedReads(
  identity: ReadCacheIdentity,
  cache: QueryClient,
  storage: Storage,
  now: number,
  shown: ReadonlySet<Query> = new Set(),
): boolean {
  const chosen = newestPerSlot(cache, shown)
  if (!chosen.size) return true

  const record = readPersistedReads(identity, storage)
  const newer = new Set<Query>()
  for (const [slot, query] of chosen) {
    const storedAt = record.slots[slot]?.state.dataUpdatedAt ?? 0
    // Nothing would ever be newer than an answer that was stored before the clock was set back.
    if (query.state.dataUpdatedAt > storedAt || storedAt > now) newer.add(query)
  }
  if (!newer.size) return true

  const { queries } = dehydrate(cache, {
    shouldDehydrateMutation: () => false,
    shouldDehydrateQuery: (query) => newer.has(query),
  })
  for (const query of queries) {
    const slot = persistedSlotOf(query.queryKey)
    if (slot) record.slots[slot] = settled(query)
  }

  const saved = writeRecord(identity, record, storage)
  if (!saved) logger.warn("[persisted-reads] write failed; previous last-good kept")
  usePersistedReadsStatusStore.setState((status) => ({
    [identity.key]: saved
      ? { okAt: now, failedAt: null }
      : { okAt: status[identity.key]?.okAt ?? null, failedAt: now },
  }))
  return saved
}

type SerialisedQuery = ReturnType<typeof dehydrate>["queries"][number]

/** A refetch that runs or failed while saving must not come back as such. */
function settled({ promise: _, ...query }: SerialisedQuery): StoredQuery {
  return {
    ...query,
    state: {
      ...query.state,
      status: "success",
      fetchStatus: "idle",
      error: null,
      fetchFailureCount: 0,
      fetchFailureReason: null,
    },
  } as StoredQuery
}

function putIntoCache(stored: StoredQuery[], cache: QueryClient) {
  const queries = stored.map((query) => ({
    ...query,
    queryHash: readCacheQueryHash(query.queryKey),
  }))
  hydrate(cache, { queries: queries as unknown as SerialisedQuery[] })
}

export function restorePersistedReads(
  identity: ReadCacheIdentity,
  cache: QueryClient,
  storage: Storage,
): void {
  putIntoCache(Object.values(readPersistedReads(identity, storage).slots), cache)
}

/** Gives a query that a screen has just mounted its stored answer. */
export function restoreQuery(
  identity: ReadCacheIdentity,
  query: Query,
  cache: QueryClient,
  storage: Storage,
): void {
  const slot = persistedSlotOf(query.queryKey)
  if (!slot || query.state.data !== undefined) return
  const stored = readPersistedReads(identity, storage).slots[slot]
  if (stored && readCacheQueryHash(stored.queryKey) === query.queryHash) {
    putIntoCache([stored], cache)
  }
}

/** Notes what an older build's store still held back, then removes that store. */
export function adoptLegacyCache(identity: ReadCacheIdentity, storage: Storage): void {
  const text = storage.getItem(LEGACY_READ_CACHE_KEY)
  if (text === null) return
  const legacyPending = summariseLegacyCache(text)
  const isWorthKeeping = legacyPending.count > 0 || !legacyPending.readable
  if (isWorthKeeping) {
    const record = { ...readPersistedReads(identity, storage), legacyPending }
    if (!writeRecord(identity, record, storage)) return
  }
  storage.removeItem(LEGACY_READ_CACHE_KEY)
}
