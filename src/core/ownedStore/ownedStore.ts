import { useEffect, useState } from "react"
import { create, type StoreApi, type UseBoundStore } from "zustand"
import { logger } from "@/core/log"
import { createQueue } from "@/core/queue"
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
  close: (store: Store) => Promise<void>
  /** Called as soon as somebody leaves: what it asks of `current` at once still gets their store. */
  lastWord?: () => void
  onLeave?: (owner: Owner) => Promise<void> | void
}

export interface OwnedStore<Store, Owner> {
  /** For the start and for "Try again"; how it went is in the status. */
  open: () => Promise<void>
  close: () => Promise<void>
  /**
   * Closes the store, and keeps it closed for who is signed in until `giveBack`. Fails when it
   * couldn't be closed.
   */
  withhold: () => Promise<void>
  giveBack: () => Promise<void>
  /** Opens and closes with the session from now on; the first open is the caller's. */
  follow: () => () => void
  /** The store of who is signed in at the call, once everything asked for before is done. */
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

interface Opened<Store, Owner> {
  owner: Owner
  key: string
  store: Store
}

/** Keeps the store of the signed-in user open, and nobody else's. */
export function createOwnedStore<Store, Owner extends object>(
  deps: OwnedStoreDeps<Store, Owner>,
): OwnedStore<Store, Owner> {
  const { name, available = isLocalSqliteAvailable } = deps
  const status = create<{ status: OwnedStatus<Owner> }>(() => ({ status: { kind: "closed" } }))
  const setStatus = (next: OwnedStatus<Owner>) => status.setState({ status: next })
  let opened: Opened<Store, Owner> | null = null
  let withheldFrom: string | null = null
  let speakingLast: string | null = null
  const inTurn = createQueue()

  const keyOf = (owner: Owner | null) => owner && JSON.stringify(owner)
  const isCurrent = (key: string) => keyOf(deps.owner()) === key

  function letSpeakLast(key: string | null) {
    speakingLast = key
    try {
      deps.lastWord?.()
    } finally {
      speakingLast = null
    }
  }

  async function closeQuietly(store: Store) {
    try {
      await deps.close(store)
    } catch (error) {
      // The next user's store must open all the same.
      logger.warn(`[${name}] cierre con error; sigo adelante`, error)
    }
  }

  async function leave(close = closeQuietly) {
    const left = opened
    opened = null
    if (!left) return
    try {
      await deps.onLeave?.(left.owner)
    } catch (error) {
      logger.warn(`[${name}] al dejar el ámbito`, error)
    }
    await close(left.store)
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
    if (key === withheldFrom) return setStatus({ kind: "closed" })
    try {
      const store = await deps.open(owner, () => isCurrent(key))
      opened = { owner, key, store }
    } catch (error) {
      logger.warn(`[${name}] apertura fallida`, error)
      const reason = error instanceof SchemaTooNewError ? "schema-too-new" : "error"
      return setStatus({ kind: "blocked", reason, error })
    }
    // Who left while it opened must not be shown to who came.
    if (isCurrent(key)) setStatus({ kind: "open", owner })
  }

  async function open(): Promise<void> {
    await inTurn(openCurrent)
    if (opened && !isCurrent(opened.key)) return open()
  }

  const close = () =>
    inTurn(async () => {
      await leave()
      setStatus({ kind: "closed" })
    })

  function handOut<T>(part: (found: Opened<Store, Owner>) => T): Promise<T | null> {
    const asking = speakingLast ?? keyOf(deps.owner())
    return inTurn(async () => (opened?.key === asking ? part(opened) : null))
  }

  return {
    open,
    close,
    current: () => handOut(({ store }) => store),
    status,

    withhold() {
      const key = keyOf(deps.owner())
      letSpeakLast(key)
      return inTurn(async () => {
        withheldFrom = key
        setStatus({ kind: "closed" })
        await leave(deps.close)
      })
    },

    giveBack() {
      withheldFrom = null
      return open()
    },

    follow() {
      let known = keyOf(deps.owner())
      return useAuthStore.subscribe(() => {
        const key = keyOf(deps.owner())
        if (key === known) return
        letSpeakLast(known)
        known = key
        void (key ? open() : close())
      })
    },

    async use(work) {
      const found = await handOut((opened) => opened)
      if (!found) throw new StoreOwnerError(name)
      const answer = await work(found.store)
      if (!isCurrent(found.key)) throw new StoreOwnerError(name)
      return answer
    },

    useStore() {
      const now = status((state) => state.status)
      const [found, setFound] = useState<Opened<Store, Owner> | null>(null)
      // A new user is seen here before the last one's store is closed.
      const signedIn = useAuthStore(() => keyOf(deps.owner()))
      // biome-ignore lint/correctness/useExhaustiveDependencies: handOut belongs to the store, not to a rendering.
      useEffect(() => {
        let overtaken = false
        if (now.kind !== "open") setFound(null)
        else
          void handOut((opened) => opened).then((answer) => {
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
