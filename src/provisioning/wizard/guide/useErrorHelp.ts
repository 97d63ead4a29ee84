import { useEffect, useState } from "react"

const PATIENCE_MS = 3000

/** Opens once for each time the wizard stays in trouble. */
export function useErrorHelp(hasError: boolean) {
  const [open, setOpen] = useState(false)
  useEffect(() => {
    if (!hasError) return
    const timer = setTimeout(() => setOpen(true), PATIENCE_MS)
    return () => {
      clearTimeout(timer)
      setOpen(false)
    }
  }, [hasError])
  return { open, close: () => setOpen(false) }
}
