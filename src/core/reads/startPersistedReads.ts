import type { Query, QueryClient } from "@tanstack/react-query"
import { logger } from "@/core/log"
import { persistedSlotOf } from "./model/record"
import {
  adoptLegacyCache,
  restorePersistedReads,
  restoreQuery,
  savePersistedReads,
} from "./persistedReads"
import { bindReadCacheIdentity, currentReadCacheIdentity } from "./queryClient"

const SAVE_DELAY_MS = 1000
/** The browser holds back all writes of a page that writes much, those of the session too. */
const SAVE_EVERY_MS = 5 * 60_000

function hostStorage(): Storage | null {
  try {
    return window.localStorage
  } catch {
    logger.warn("[persisted-reads] localStorage unavailable")
    return null
  }
}

/** Binds the cache to the session's identity and keeps its reads; returns the way to stop. */
export function startPersistedReads(cache: QueryClient): () => void {
  const storage = hostStorage()
  let timer: ReturnType<typeof setTimeout> | undefined

  let savedAt = Number.NEGATIVE_INFINITY
  // By the time of the save, the screen that showed an answer may have been left.
  const shown = new Set<Query>()

  function flush() {
    clearTimeout(timer)
    timer = undefined
    savedAt = performance.now()
    const identity = currentReadCacheIdentity()
    if (!identity || !storage) return
    if (savePersistedReads(identity, cache, storage, Date.now(), shown)) shown.clear()
  }
  function flushWhenHidden() {
    if (document.visibilityState === "hidden") flush()
  }

  const unbind = bindReadCacheIdentity(cache, {
    leave: flush,
    enter(identity) {
      savedAt = Number.NEGATIVE_INFINITY
      if (!storage) return
      adoptLegacyCache(identity, storage)
      restorePersistedReads(identity, cache, storage)
    },
  })
  const unwatch = cache.getQueryCache().subscribe((event) => {
    // An answer from the future is older than the clock's last correction: nobody knows by how much.
    if (event.type === "observerAdded" && event.query.state.dataUpdatedAt > Date.now()) {
      event.query.setState({ dataUpdatedAt: Date.now(), isInvalidated: true })
    }
    if (!persistedSlotOf(event.query.queryKey)) return
    const identity = currentReadCacheIdentity()
    if (event.type === "added" && identity && storage) {
      restoreQuery(identity, event.query, cache, storage)
    }
    // Restored data arrives as another kind of action, so only real answers lead to a save.
    if (event.type === "updated" && event.action.type === "success") {
      if (event.query.getObserversCount() > 0) shown.add(event.query)
      const due = savedAt + SAVE_EVERY_MS - performance.now()
      timer ??= setTimeout(flush, Math.max(SAVE_DELAY_MS, due))
    }
  })
  document.addEventListener("visibilitychange", flushWhenHidden)
  window.addEventListener("pagehide", flush)

  return () => {
    document.removeEventListener("visibilitychange", flushWhenHidden)
    window.removeEventListener("pagehide", flush)
    unwatch()
    unbind()
    flush()
  }
}
