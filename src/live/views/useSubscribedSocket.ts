import { useEffect, useRef } from "react"
import { type RealtimeMessage, useRealtimeSocket } from "@/live/realtime"

/** A connection of its own that follows one channel for each of the devices. */
export function useSubscribedSocket(
  channel: "telemetry" | "outputs" | "alarms",
  messageType: "telemetry" | "output" | "alarm",
  viewKeys: readonly string[],
  onMessage: (message: RealtimeMessage) => void,
): void {
  const joined = viewKeys.join(",")
  const { status, subscribe, on } = useRealtimeSocket({ enabled: joined !== "" })
  const latest = useRef(onMessage)
  latest.current = onMessage

  useEffect(() => {
    if (status !== "connected" || !joined) return
    for (const key of joined.split(",")) subscribe(channel, { device_id: key })
  }, [status, joined, channel, subscribe])

  useEffect(() => on(messageType, (message) => latest.current(message)), [on, messageType])
}
