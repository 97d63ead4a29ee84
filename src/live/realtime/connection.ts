import { BUILD_CONFIG, isLocalServiceUrl } from "@/core/config"
import { logger } from "@/core/log"
import { tokenStorage } from "@/core/session"
import { MAX_RETRIES, realtimeUrl, retryDelayMs } from "./model/endpoint"
import { parseRealtimeMessage, type RealtimeMessage } from "./model/message"
import { createSilenceWatch } from "./silenceWatch"

export type RealtimeStatus = "disabled" | "disconnected" | "connecting" | "connected" | "error"

export interface RealtimeConnection {
  /** Opens anew, with the stored token unless one is given. */
  open: (token?: string) => void
  /** Opens anew at once, even after giving up: the network that carried the old one is gone. */
  renew: () => void
  close: () => void
  send: (message: object) => boolean
}

interface Listener {
  onStatus: (status: RealtimeStatus) => void
  onMessage: (message: RealtimeMessage) => void
}

function socketUrl(token: string): string {
  const apiUrl = BUILD_CONFIG.API_URL ?? ""
  return `${realtimeUrl(apiUrl, !apiUrl || isLocalServiceUrl(apiUrl), window.location)}?token=${token}`
}

/** One socket that comes back by itself until it is closed. */
export function createRealtimeConnection({ onStatus, onMessage }: Listener): RealtimeConnection {
  let socket: WebSocket | null = null
  let retry: ReturnType<typeof setTimeout> | undefined
  let retries = 0
  const silence = createSilenceWatch(() => {
    logger.warn("[ws] connection gone silent")
    connect()
  })

  function drop(): void {
    clearTimeout(retry)
    silence.stop()
    if (!socket) return
    socket.onopen = socket.onclose = socket.onerror = socket.onmessage = null
    socket.close()
    socket = null
  }

  function send(message: object): boolean {
    if (socket?.readyState !== WebSocket.OPEN) return false
    socket.send(JSON.stringify(message))
    return true
  }

  function receive(text: string): void {
    let message: RealtimeMessage | null
    try {
      message = parseRealtimeMessage(text)
    } catch (error) {
      logger.warn("[ws] Failed to parse message", error)
      return
    }
    silence.heard(message?.type === "ping")
    if (message?.type === "ping") send({ type: "pong", timestamp: message.timestamp || "" })
    else if (message) onMessage(message)
  }

  function connect(token = tokenStorage.getToken()): void {
    drop()
    if (!token) return
    onStatus("connecting")
    socket = new WebSocket(socketUrl(token))
    socket.onopen = () => {
      retries = 0
      onStatus("connected")
    }
    socket.onerror = () => onStatus("error")
    socket.onmessage = (event) => receive(String(event.data))
    socket.onclose = () => {
      socket = null
      silence.stop()
      onStatus("disconnected")
      if (retries >= MAX_RETRIES) return
      retry = setTimeout(connect, retryDelayMs(retries))
      retries += 1
    }
  }

  return {
    open: (token) => {
      if (token) retries = 0
      connect(token)
    },
    renew: () => {
      retries = 0
      connect()
    },
    close: drop,
    send,
  }
}
