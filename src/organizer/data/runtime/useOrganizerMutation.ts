import { useCallback, useInsertionEffect, useRef, useState } from "react"
import { logger } from "@/core/log"
import type { OrganizerStore } from "@/organizer/data/store"
import { getOpenOrganizer } from "./openOrganizer"
import { bumpOrganizerVersion } from "./version"

interface MutationOptions<Result> {
  onSuccess?: (result: Result) => void
  onError?: (error: unknown) => void
  /** Asked for again before it is done, it is the same change: a second press on a button. */
  once?: boolean
}

export interface OrganizerMutation<Variables, Result> {
  /** Leaves a failure to `onError`. */
  mutate: (variables: Variables) => void
  /** Done once the screens show what was written. */
  mutateAsync: (variables: Variables) => Promise<Result>
  /** Only of a change that takes its time. */
  isPending: boolean
}

/** Most changes are done sooner, and drawing their wait would only make it longer. */
const UNSEEN_MS = 200

export function useOrganizerMutation<Variables, Result>(
  run: (store: OrganizerStore, variables: Variables) => Promise<Result>,
  options: MutationOptions<Result> = {},
): OrganizerMutation<Variables, Result> {
  const latest = useRef({ run, options })
  useInsertionEffect(() => {
    latest.current = { run, options }
  })
  const running = useRef<Promise<Result> | null>(null)
  const [pending, setPending] = useState(0)

  const change = useCallback(async (variables: Variables) => {
    let isSeen = false
    const timer = setTimeout(() => {
      isSeen = true
      setPending((count) => count + 1)
    }, UNSEEN_MS)
    try {
      const result = await write((store) => latest.current.run(store, variables))
      latest.current.options.onSuccess?.(result)
      return result
    } catch (error) {
      logger.warn("[organizer] escritura local fallida", error)
      latest.current.options.onError?.(error)
      throw error
    } finally {
      clearTimeout(timer)
      if (isSeen) setPending((count) => count - 1)
      running.current = null
    }
  }, [])

  const mutateAsync = useCallback(
    (variables: Variables) => {
      if (running.current && latest.current.options.once) return running.current
      const changed = change(variables)
      running.current = changed
      return changed
    },
    [change],
  )

  const mutate = useCallback(
    (variables: Variables) => {
      mutateAsync(variables).catch(() => undefined)
    },
    [mutateAsync],
  )
  return { mutate, mutateAsync, isPending: pending > 0 }
}

async function write<Result>(run: (store: OrganizerStore) => Promise<Result>): Promise<Result> {
  const store = await getOpenOrganizer()
  if (!store) throw new Error("el Organizer local no está abierto")
  try {
    return await run(store)
  } finally {
    // After a failure too: a reader may have seen what was then rolled back.
    await bumpOrganizerVersion()
  }
}
