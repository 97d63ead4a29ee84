import {
  hashKey,
  type Mutation,
  MutationCache,
  QueryClient,
  type QueryKey,
} from "@tanstack/react-query"
import { useAuthStore } from "@/core/session"
import { type ReadCacheIdentity, readCacheIdentityOf } from "./model/identity"

let currentIdentity: ReadCacheIdentity | null = null

export function currentReadCacheIdentity(): ReadCacheIdentity | null {
  return currentIdentity
}

export function readCacheQueryHash(queryKey: QueryKey): string {
  return hashKey([currentIdentity?.key ?? null, queryKey])
}

/** Emptying the cache also drops changes that wait for the network: they must never run later. */
class GatedMutationCache extends MutationCache {
  // biome-ignore lint/suspicious/noExplicitAny: the signature of the method it replaces
  override canRun(mutation: Mutation<any, any, any, any>): boolean {
    return this.has(mutation) && super.canRun(mutation)
  }
}

export const appQueryClient = new QueryClient({
  mutationCache: new GatedMutationCache(),
  defaultOptions: {
    queries: {
      staleTime: 5 * 60_000,
      gcTime: 24 * 60 * 60_000,
      retry: 1,
      refetchOnWindowFocus: false,
      refetchOnReconnect: true,
      networkMode: "offlineFirst",
      queryKeyHashFn: readCacheQueryHash,
    },
    mutations: { retry: 2 },
  },
})

/**
 * For mutations that create something, cost something or delete an account: a repetition after a
 * lost answer would do it twice, and waiting for the network would do it when nobody expects it.
 */
export const SEND_ONCE = { retry: false, networkMode: "always" } as const

export interface IdentityHooks {
  leave(identity: ReadCacheIdentity): void
  enter(identity: ReadCacheIdentity): void
}

/** Keeps the answers of two identities apart: the cache only ever holds the session user's. */
export function bindReadCacheIdentity(cache: QueryClient, hooks: IdentityHooks): () => void {
  function follow() {
    const next = readCacheIdentityOf(useAuthStore.getState().user)
    if (next?.key === currentIdentity?.key) return
    if (currentIdentity) hooks.leave(currentIdentity)
    void cache.cancelQueries()
    cache.clear()
    currentIdentity = next
    if (next) hooks.enter(next)
  }
  follow()
  return useAuthStore.subscribe(follow)
}
