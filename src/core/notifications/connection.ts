import { logger } from "@/core/log"
import { tokenStorage, useAuthStore } from "@/core/session"
import { MAX_RECONNECTS, reconnectDelay } from "./model/socket"
import { notificationsSocketUrl } from "./notificationApi"

export type SocketStatus = "disabled" | "disconnected" | "connecting" | "connected" | "error"

interface ConnectionEvents {
  onStatus(status: SocketStatus): void
  onNotification(): void
}

function readMessage(data: unknown): { type?: unknown; timestamp?: unknown } | null {
  try {
    return JSON.parse(String(data))
  } catch (error) {
    logger.warn("[notif-ws] parse failed", error)
    return null
  }
}

/** Keeps the inbox's socket open for the signed-in user; returns the way to close it. */
export function keepNotificationsConnected({ onStatus, onNotification }: ConnectionEvents) {
  let socket: WebSocket | null = null
  let timer: ReturnType<typeof setTimeout> | undefined
  let attempts = 0

  function drop() {
    clearTimeout(timer)
    if (!socket) return
    // A replaced socket closes late, and its close must not start a reconnection.
    socket.onopen = socket.onclose = socket.onerror = socket.onmessage = null
    socket.close()
    socket = null
  }

  function connect(token = tokenStorage.getToken()) {
    drop()
    if (!token) return
    onStatus("connecting")
    const opened = new WebSocket(`${notificationsSocketUrl()}?token=${token}`)
    socket = opened
    opened.onopen = () => {
      attempts = 0
      onStatus("connected")
    }
    opened.onerror = () => onStatus("error")
    opened.onclose = () => {
      socket = null
      onStatus("disconnected")
      if (attempts >= MAX_RECONNECTS) return
      timer = setTimeout(() => connect(), reconnectDelay(attempts))
      attempts += 1
    }
    opened.onmessage = ({ data }) => {
      const message = readMessage(data)
      if (message?.type === "ping") {
        opened.send(JSON.stringify({ type: "pong", timestamp: message.timestamp ?? "" }))
      }
      if (message?.type === "notification") onNotification()
    }
  }

  const unsubscribe = useAuthStore.subscribe(({ token }, previous) => {
    if (token === previous.token) return
    attempts = 0
    if (token) {
      connect(token)
    } else {
      drop()
      onStatus("disconnected")
    }
  })
  connect()

  return () => {
    unsubscribe()
    drop()
  }
}
