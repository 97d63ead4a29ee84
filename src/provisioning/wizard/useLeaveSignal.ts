import { useCallback, useEffect, useRef } from "react"

/** Gives the signal that fires when the component goes away. */
export function useLeaveSignal(): () => AbortSignal {
  const mounted = useRef(new AbortController())
  useEffect(() => {
    const leaving = new AbortController()
    mounted.current = leaving
    return () => leaving.abort()
  }, [])
  return useCallback(() => mounted.current.signal, [])
}
