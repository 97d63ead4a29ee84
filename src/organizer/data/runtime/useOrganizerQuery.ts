import { useEffect, useEffectEvent, useRef, useState } from "react"
import { logger } from "@/core/log"
import type { OrganizerStore } from "@/organizer/data/store"
import { useOpenOrganizer } from "./openOrganizer"
import { onOrganizerReread, useOrganizerVersionStore } from "./version"

export interface OrganizerRead<Data> {
  /** The initial value until something was read, and after a failure. */
  data: Data
  error: unknown
  /** True once `data` is what the organizer holds for this key, and not the initial value. */
  known: boolean
}

interface Answer<Data> {
  data: Data
  error: unknown
  store: OrganizerStore
  key: string
}

const NEVER = -1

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
  const [answer, setAnswer] = useState<Answer<Data> | null>(null)
  const shown = useRef({ store, key, version: NEVER })
  const readLatest = useEffectEvent(read)

  useEffect(() => {
    if (!store) return
    if (shown.current.store !== store || shown.current.key !== key) {
      shown.current = { store, key, version: NEVER }
    }
    const last = shown.current
    let ended = false
    let timer: ReturnType<typeof setTimeout> | undefined

    const readNow = async () => {
      const { version } = useOrganizerVersionStore.getState()
      const show = (data: Data, error: unknown) => () => {
        // A later read may have been quicker.
        if (ended || version < last.version) return
        last.version = version
        setAnswer((before) => {
          const isSame = before?.store === store && before.key === key && before.error === error
          return isSame && before.data === data ? before : { data, error, store, key }
        })
      }
      return readLatest(store).then(
        (data) => show(data, null),
        (error) => {
          logger.warn("[organizer] lectura local fallida", error)
          return show(first, error)
        },
      )
    }
    const showNow = () => void readNow().then((show) => show())
    const readLater = async () => {
      clearTimeout(timer)
      timer = setTimeout(showNow, OUT_OF_SIGHT_MS)
      return () => {}
    }

    const isOutdated = last.version < useOrganizerVersionStore.getState().version
    if (last.version === NEVER || (isOutdated && inSight)) showNow()
    else if (isOutdated) void readLater()
    const ignore = onOrganizerReread(inSight ? readNow : readLater)
    return () => {
      ended = true
      clearTimeout(timer)
      ignore()
    }
  }, [store, key, first, inSight])

  // Another user's answer is never shown, not even while the own one is on its way.
  const own = store !== null && answer?.store === store ? answer : null
  if (!own) return { data: first, error: null, known: false }
  return { data: own.data, error: own.error, known: own.error === null && own.key === key }
}
