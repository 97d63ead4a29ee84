import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"

interface ClockRequest {
  send(): Promise<unknown>
  requested: string
  failed: string
  onRequested?(): void
}

/** One request at a time; a card that has gone hears nothing more of its last one. */
export function useClockRequests() {
  const [busy, setBusy] = useState(false)
  const isRunning = useRef(false)
  const isGone = useRef(false)
  useEffect(() => {
    isGone.current = false
    return () => {
      isGone.current = true
    }
  }, [])

  async function request({ send, requested, failed, onRequested }: ClockRequest): Promise<void> {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    try {
      await send()
      if (!isGone.current) {
        toast.success(requested)
        onRequested?.()
      }
    } catch {
      if (!isGone.current) toast.error(failed)
    }
    isRunning.current = false
    if (!isGone.current) setBusy(false)
  }
  return { busy, request }
}

export interface ClockRequestInputs {
  deviceId: string
  blocked: boolean
  busy: boolean
  request: ReturnType<typeof useClockRequests>["request"]
}
