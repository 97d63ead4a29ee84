import { useCallback, useInsertionEffect, useRef, useState } from "react"
import { logger } from "@/core/log"
import type { OrganizerStore } from "@/organizer/data/store"
import { getOpenOrganizer } from "./openOrganizer"
import { bumpOrganizerVersion } from "./version"

interface MutationHandlers<Result> {
  onSuccess?: (result: Result) => void
  onError?: (error: unknown) => void
}

export interface OrganizerMutation<Variables, Result> {
  /** Leaves a failure to `onError`. */
  mutate: (variables: Variables) => void
  mutateAsync: (variables: Variables) => Promise<Result>
  isPending: boolean
}

export function useOrganizerMutation<Variables, Result>(
  run: (store: OrganizerStore, variables: Variables) => Promise<Result>,
  handlers: MutationHandlers<Result> = {},
): OrganizerMutation<Variables, Result> {
  const latest = useRef({ run, handlers })
  useInsertionEffect(() => {
    latest.current = { run, handlers }
  })
  const [pending, setPending] = useState(0)

  const mutateAsync = useCallback(async (variables: Variables) => {
    setPending((count) => count + 1)
    try {
      const store = await getOpenOrganizer()
      if (!store) throw new Error("el Organizer local no está abierto")
      let result: Result
      try {
        result = await latest.current.run(store, variables)
      } finally {
        // After a failure too: a reader may have seen what was then rolled back. In one step with the
        // handlers, so that the screen is drawn once for both.
        bumpOrganizerVersion()
      }
      latest.current.handlers.onSuccess?.(result)
      return result
    } catch (error) {
      logger.warn("[organizer] escritura local fallida", error)
      latest.current.handlers.onError?.(error)
      throw error
    } finally {
      setPending((count) => count - 1)
    }
  }, [])

  const mutate = useCallback(
    (variables: Variables) => {
      mutateAsync(variables).catch(() => undefined)
    },
    [mutateAsync],
  )
  return { mutate, mutateAsync, isPending: pending > 0 }
}
