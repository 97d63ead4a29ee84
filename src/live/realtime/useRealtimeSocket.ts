import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { useAuthStore } from "@/core/session"
import {
  createRealtimeConnection,
  type RealtimeConnection,
  type RealtimeStatus,
} from "./connection"
import type { RealtimeMessage } from "./model/message"

type Handler = (message: RealtimeMessage) => void

export interface RealtimeSocket {
  status: RealtimeStatus
  /** Subscriptions end with their connection: send them each time the status turns "connected". */
  subscribe: (channel: string, filters?: Record<string, unknown>) => void
  send: (message: object) => boolean
  on: (type: string, handler: Handler) => () => void
  isWebSocketEnabled: () => boolean
}

export function useRealtimeSocket({ enabled = true }: { enabled?: boolean } = {}): RealtimeSocket {
  const [status, setStatus] = useState<RealtimeStatus>(enabled ? "disconnected" : "disabled")
  const connection = useRef<RealtimeConnection | null>(null)
  const handlers = useRef(new Map<string, Set<Handler>>())

  useEffect(() => {
    if (!enabled) {
      setStatus("disabled")
      return
    }
    setStatus("disconnected")
    const current = createRealtimeConnection({
      onStatus: setStatus,
      onMessage: (message) => {
        for (const handler of handlers.current.get(message.type) ?? []) handler(message)
      },
    })
    connection.current = current
    current.open()
    const stopFollowing = useAuthStore.subscribe(({ token }, previous) => {
      if (token === previous.token) return
      if (token) {
        current.open(token)
      } else {
        current.close()
        setStatus("disconnected")
      }
    })
    // A connection from before the outage may stay open for ever without a word.
    window.addEventListener("online", current.renew)
    return () => {
      window.removeEventListener("online", current.renew)
      stopFollowing()
      current.close()
      connection.current = null
    }
  }, [enabled])

  const send = useCallback((message: object) => connection.current?.send(message) ?? false, [])
  const subscribe = useCallback(
    (channel: string, filters: Record<string, unknown> = {}) => {
      send({ type: "subscribe", channel, filters })
    },
    [send],
  )
  const on = useCallback((type: string, handler: Handler) => {
    const registered = handlers.current.get(type) ?? new Set()
    handlers.current.set(type, registered.add(handler))
    return () => {
      registered.delete(handler)
    }
  }, [])
  const isWebSocketEnabled = useCallback(() => enabled, [enabled])

  return useMemo(
    () => ({ status, subscribe, send, on, isWebSocketEnabled }),
    [status, subscribe, send, on, isWebSocketEnabled],
  )
}
