import { useQueryClient } from "@tanstack/react-query"
import { useEffect, useRef } from "react"
import { deviceReads } from "@/core/deviceApi"

/** Reads a controller's settings again once an action has changed them, if only in part. */
export function useActionOutcome(status: string): void {
  const cache = useQueryClient()
  const known = useRef(status)
  useEffect(() => {
    if (known.current === status) return
    known.current = status
    void cache.invalidateQueries({ queryKey: deviceReads })
  }, [cache, status])
}
