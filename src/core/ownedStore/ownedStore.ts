import { useEffect, useState } from "react"
import { create, type StoreApi, type UseBoundStore } from "zustand"
import { logger } from "@/core/log"
import { useAuthStore } from "@/core/session"
import { isLocalSqliteAvailable, SchemaTooNewError } from "@/core/sqlite"

export type OwnedStatus<Owner> =
  | { kind: "closed" }
  | { kind: "unavailable" }
  | { kind: "no-identity" }
  | { kind: "open"; owner: Owner }
  | { kind: "blocked"; reason: "schema-too-new" | "error"; error: unknown }

export interface OwnedStoreDeps<Store, Owner> {
  /** For the log. */
  name: string
  available?: () => boolean
  /** Who is signed in now, as a plain record: two with the same members are one owner. */
  owner: () => Owner | null
  open: (owner: Owner, isCurrent: () => boolean) => Promise<Store>
  close: () => Promise<void>
  onLeave?: (owner: Owner) => Promise<void> | void
}

export interface OwnedStore<Store, Owner> {
  /** For the start and for "Try again"; how it went is in the status. */
  open: () => Promise<void>
  close: () => Promise<void>
  /** Opens and closes with the session from now on; the first open is the caller's. */
  follow: () => () => void
  /** The store of who is signed in, once everything asked for before is done. */
  current: () => Promise<Store | null>
  /** Fails when nothing is open, and when the answer would reach somebody else. */
  use: <T>(work: (store: Store) => Promise<T>) => Promise<T>
  status: UseBoundStore<StoreApi<{ status: OwnedStatus<Owner> }>>
  /** For components: null while nothing is open. */
  useStore: () => Store | null
}

export class StoreOwnerError extends Error {
  constructor(name: string) {
    super(`${name}: not open for the signed-in user`)
    this.name = "StoreOwnerError"
  }
}

/** Keeps the store of the signed-in user open, and nobody else's. */
export function createOwnedStore<Store, Owner extends object>(
  deps: OwnedStoreDeps<Store, Owner>,
): OwnedStore<Store, Owner> {
  const { name, available = isLocalSqliteAvailable } = deps
  const status = create<{ status: OwnedStatus<Owner> }>(() => ({ status: { kind: "closed" } }))
  const setStatus = (next: OwnedStatus<Owner>) => status.setState({ status: next })
  let opened: { owner: Owner; key: string; store: Store } | null = null
  let chain: Promise<unknown> = Promise.resolve()

  const keyOf = (owner: Owner | null) => owner && JSON.stringify(owner)
  const isCurrent = (key: string) => keyOf(deps.owner()) === key

  function inTurn<T>(step: () => Promise<T>): Promise<T> {
    const result = chain.then(step)
    chain = result.catch(() => undefined)
    return result
  }

  async function closeQuietly() {
    try {
      await deps.close()
    } catch (error) {
      // The next user's store must open all the same.
      logger.warn(`[${name}] cierre con error; sigo adelante`, error)
    }
  }

  async function leave() {
    const left = opened
    opened = null
    if (!left) return
    try {
      await deps.onLeave?.(left.owner)
    } catch (error) {
      logger.warn(`[${name}] al dejar el ámbito`, error)
    }
    await closeQuietly()
  }

  async function openCurrent(): Promise<void> {
    if (!available()) {
      await leave()
      return setStatus({ kind: "unavailable" })
    }
    const owner = deps.owner()
    const key = keyOf(owner)
    if (!owner || !key) {
      await leave()
      return setStatus({ kind: "no-identity" })
    }
    if (opened?.key === key) return setStatus({ kind: "open", owner })
    await leave()
    try {
      const store = await deps.open(owner, () => isCurrent(key))
      opened = { owner, key, store }
    } catch (error) {
      logger.warn(`[${name}] apertura fallida`, error)
      const reason = error instanceof SchemaTooNewError ? "schema-too-new" : "error"
      return setStatus({ kind: "blocked", reason, error })
    }
    // Who left while it opened must not be shown to who came.
    if (isCurrent(key)) return setStatus({ kind: "open", owner })
    return openCurrent()
  }

  const open = () => inTurn(openCurrent)
  const close = () =>
    inTurn(async () => {
      await leave()
      setStatus({ kind: "closed" })
    })
  const handOut = () => inTurn(async () => (opened && isCurrent(opened.key) ? opened : null))
  const current = async () => (await handOut())?.store ?? null

  return {
    open,
    close,
    current,
    status,

    follow() {
      let known = keyOf(deps.owner())
      return useAuthStore.subscribe(() => {
        const key = keyOf(deps.owner())
        if (key === known) return
        known = key
        void (key ? open() : close())
      })
    },

    async use(work) {
      const found = await handOut()
      if (!found) throw new StoreOwnerError(name)
      const answer = await work(found.store)
      if (!isCurrent(found.key)) throw new StoreOwnerError(name)
      return answer
    },

    useStore() {
      const now = status((state) => state.status)
      const [found, setFound] = useState<{ store: Store; key: string } | null>(null)
      // A new user is seen here before the last one's store is closed.
      const signedIn = useAuthStore(() => keyOf(deps.owner()))
      // biome-ignore lint/correctness/useExhaustiveDependencies: handOut belongs to the store, not to a rendering.
      useEffect(() => {
        let overtaken = false
        if (now.kind !== "open") setFound(null)
        else
          void handOut().then((answer) => {
            if (!overtaken) setFound(answer)
          })
        return () => {
          overtaken = true
        }
      }, [now])
      return now.kind === "open" && found?.key === signedIn ? found.store : null
    },
  }
}
