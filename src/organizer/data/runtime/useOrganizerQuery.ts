import { useEffect, useEffectEvent, useState } from "react"
import { logger } from "@/core/log"
import type { OrganizerStore } from "@/organizer/data/store"
import { useOpenOrganizer, useOrganizerStatusStore } from "./openOrganizer"
import { useOrganizerVersionStore } from "./version"

export interface OrganizerRead<Data> {
  /** The initial value until something was read, and after a failure. */
  data: Data
  loading: boolean
  error: unknown
  /** True once `data` is what the organizer holds for this key, and not the initial value. */
  known: boolean
}

interface Answer<Data> {
  data: Data
  error: unknown
  store: OrganizerStore
  version: number
  key: string
}

/** What is out of sight waits so long, as the database answers one after the other. */
const OUT_OF_SIGHT_MS = 500

/** Reads again whenever the organizer's data may have changed, showing the last answer meanwhile. */
export function useOrganizerQuery<Data>(
  key: string,
  read: (store: OrganizerStore) => Promise<Data>,
  initial: Data,
  { inSight = true }: { inSight?: boolean } = {},
): OrganizerRead<Data> {
  const [first] = useState(() => initial)
  const store = useOpenOrganizer()
  const isOpen = useOrganizerStatusStore(({ status }) => status.kind === "open")
  const version = useOrganizerVersionStore((state) => state.version)
  const [answer, setAnswer] = useState<Answer<Data> | null>(null)
  const readLatest = useEffectEvent(read)
  const waitOf = useEffectEvent((inSight: boolean): number | null => {
    if (answer?.store !== store || answer.key !== key) return 0
    if (answer.version === version) return null
    return inSight ? 0 : OUT_OF_SIGHT_MS
  })

  useEffect(() => {
    if (!store) return
    const wait = waitOf(inSight)
    if (wait === null) return
    let overtaken = false
    const take = (data: Data, error: unknown) => {
      if (!overtaken) setAnswer({ data, error, store, version, key })
    }
    const start = () =>
      readLatest(store).then(
        (data) => take(data, null),
        (error) => {
          logger.warn("[organizer] lectura local fallida", error)
          take(first, error)
        },
      )
    const timer = wait > 0 ? setTimeout(start, wait) : void start()
    return () => {
      overtaken = true
      clearTimeout(timer)
    }
  }, [store, version, key, first, inSight])

  // Another user's answer is never shown, not even while the own one is on its way.
  const own = store !== null && answer?.store === store ? answer : null
  if (!own) return { data: first, loading: isOpen, error: null, known: false }
  return {
    data: own.data,
    loading: own.version !== version || own.key !== key,
    error: own.error,
    known: own.error === null && own.key === key,
  }
}
