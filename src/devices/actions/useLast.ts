import { useRef } from "react"

/** Keeps what a dialog showed while it fades away. */
export function useLast<Value>(value: Value | null): Value | null {
  const last = useRef(value)
  if (value !== null) last.current = value
  return last.current
}
