import { useEffect, useRef } from "react"
import { aiUrl, readSseStream, usableAccessToken } from "@/assistant/service/requests"
import { isEndToEndMode } from "@/core/config"
import { type ScheduleStatusEvent, scheduleStatusEvent } from "./model/proposal"

const SCHEDULE_EVENTS_RECONNECT_MS = 5000

/** Tells what becomes of proposed actions, also of those answered elsewhere, while `enabled`. */
export function useScheduleEvents(
  onEvent: (event: ScheduleStatusEvent) => void,
  enabled: boolean,
): void {
  const latest = useRef(onEvent)
  latest.current = onEvent
  useEffect(() => {
    if (!enabled || isEndToEndMode()) return
    const stopping = new AbortController()
    void listen(stopping.signal, (event) => latest.current(event))
    return () => stopping.abort()
  }, [enabled])
}

async function listen(signal: AbortSignal, onEvent: (event: ScheduleStatusEvent) => void) {
  while (!signal.aborted) {
    // Any failure ends in the next attempt.
    await readEvents(signal, onEvent).catch(() => {})
    await pause(signal)
  }
}

async function readEvents(signal: AbortSignal, onEvent: (event: ScheduleStatusEvent) => void) {
  const token = await usableAccessToken()
  if (!token) return
  const headers = { Authorization: `Bearer ${token}` }
  const answer = await fetch(aiUrl("/scheduled-actions/events"), { headers, signal })
  if (!answer.ok || !answer.body) return answer.body?.cancel()
  await readSseStream(answer.body, (said) => {
    const event = scheduleStatusEvent.safeParse(said).data
    if (event && !signal.aborted) onEvent(event)
  })
}

function pause(signal: AbortSignal): Promise<void> {
  if (signal.aborted) return Promise.resolve()
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, SCHEDULE_EVENTS_RECONNECT_MS)
    signal.addEventListener("abort", () => {
      clearTimeout(timer)
      resolve()
    })
  })
}
