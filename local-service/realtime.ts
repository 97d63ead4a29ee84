import type { IncomingMessage } from "node:http"
import type { Duplex } from "node:stream"
import { type WebSocket, WebSocketServer } from "ws"
import { lasting } from "./memory"
import type { User } from "./people"

const CHANNEL_OF: Record<string, string> = {
  telemetry: "telemetry",
  output: "outputs",
  alarm: "alarms",
  command_ack: "commands_ack",
}
const PING_EVERY_MS = 25_000

interface Connection {
  socket: WebSocket
  user: User
  /** Channel and device id, as subscribed. */
  subscriptions: Map<string, Set<string>>
}

export interface DeviceMessage {
  type: "telemetry" | "output" | "alarm" | "command_ack" | "fw_ota"
  [member: string]: unknown
}

/** Both sockets of the service: live device data, and the bell. */
class Hub {
  private readonly server = new WebSocketServer({ noServer: true })
  private readonly devices = new Set<Connection>()
  private readonly bells = new Set<Connection>()
  private readonly pinging = setInterval(() => this.ping(), PING_EVERY_MS).unref()

  accept(
    kind: "devices" | "bells",
    user: User,
    request: IncomingMessage,
    stream: Duplex,
    head: Buffer,
  ) {
    this.server.handleUpgrade(request, stream, head, (socket) => {
      const connection: Connection = { socket, user, subscriptions: new Map() }
      this[kind].add(connection)
      socket.on("message", (data) => this.receive(connection, String(data)))
      socket.on("close", () => this[kind].delete(connection))
      socket.on("error", () => socket.terminate())
    })
  }

  /** A subscriber gets back the id it subscribed with: either of the device's two. */
  publish(tenantId: string, deviceIds: string[], message: DeviceMessage) {
    for (const connection of this.devices) {
      if (connection.user.tenant_id !== tenantId) continue
      const channel = CHANNEL_OF[message.type]
      const wanted = channel
        ? connection.subscriptions.get(channel)
        : new Set([...connection.subscriptions.values()].flatMap((ids) => [...ids]))
      for (const device_id of deviceIds) {
        if (wanted?.has(device_id)) send(connection, { ...message, device_id })
      }
      if (wanted?.has("*")) send(connection, { ...message, device_id: deviceIds[0] })
    }
  }

  ring(userId: string, notification: object) {
    for (const connection of this.bells) {
      if (connection.user.id === userId) {
        send(connection, { type: "notification", notification })
      }
    }
  }

  drop(userId?: string) {
    for (const connection of [...this.devices, ...this.bells]) {
      if (!userId || connection.user.id === userId) connection.socket.terminate()
    }
  }

  connectionsOf(userId: string): number {
    return [...this.devices].filter((connection) => connection.user.id === userId).length
  }

  close() {
    clearInterval(this.pinging)
    this.drop()
    this.server.close()
  }

  private receive(connection: Connection, text: string) {
    let message: { type?: string; channel?: string; filters?: { device_id?: string } }
    try {
      message = JSON.parse(text)
    } catch {
      return
    }
    if (message.type !== "subscribe" || !message.channel) return
    const ids = connection.subscriptions.get(message.channel) ?? new Set()
    ids.add(message.filters?.device_id ?? "*")
    connection.subscriptions.set(message.channel, ids)
  }

  private ping() {
    const timestamp = new Date().toISOString()
    for (const connection of [...this.devices, ...this.bells]) {
      send(connection, { type: "ping", timestamp })
    }
  }
}

export const hubOf = lasting(() => new Hub())

function send(connection: Connection, message: object) {
  connection.socket.send(JSON.stringify(message))
}
