import type { Server } from "node:http"
import type { AddressInfo } from "node:net"
import { serve } from "@hono/node-server"
import { Hono } from "hono"
import { HTTPException } from "hono/http-exception"
import { control } from "./control"
import { account } from "./endpoints/account"
import { alarms } from "./endpoints/alarms"
import { auth } from "./endpoints/auth"
import { devices } from "./endpoints/devices"
import { extensions } from "./endpoints/extensions"
import { firmware } from "./endpoints/firmware"
import { identityToolkit } from "./endpoints/identityToolkit"
import { notifications } from "./endpoints/notifications"
import { presets } from "./endpoints/presets"
import { scheduledActions } from "./endpoints/scheduledActions"
import { settings } from "./endpoints/settings"
import { tags } from "./endpoints/tags"
import { telemetry } from "./endpoints/telemetry"
import { recordAndDisturb } from "./faults"
import { requireSession, type SessionEnv, userOfToken } from "./session"
import { startSimulator } from "./simulation/simulator"
import { createWorld, type World } from "./world"

const SOCKETS = {
  "/api/v1/realtime": "devices",
  "/api/v1/notifications/ws": "bells",
} as const

const FAMILIES = [
  account,
  notifications,
  devices,
  settings,
  alarms,
  firmware,
  presets,
  telemetry,
  tags,
  extensions,
]

function application(world: World) {
  const api = new Hono<SessionEnv>()
  api.route("/", auth(world))
  api.use(requireSession(world))
  for (const family of FAMILIES) api.route("/", family(world))

  const ai = new Hono<SessionEnv>()
  ai.use(requireSession(world))
  ai.route("/", scheduledActions(world))

  const app = new Hono()
  app.route("/__local", control(world))
  app.use(recordAndDisturb(world))
  app.route("/", identityToolkit(world))
  app.route("/api/v1", api)
  app.route("/ai/v1", ai)
  app.notFound((c) => c.json({ detail: "Not Found" }, 404))
  app.onError((error, c) => {
    if (error instanceof HTTPException) return error.getResponse()
    if (error instanceof SyntaxError) return c.json({ detail: "Body is not JSON" }, 400)
    console.error(error)
    return c.json({ detail: "Internal Server Error" }, 500)
  })
  return app
}

export interface LocalService {
  url: string
  world: World
  close(): Promise<void>
}

export async function startService(port = 0): Promise<LocalService> {
  const world = createWorld()
  const stopSimulator = startSimulator(world)
  const server = await new Promise<Server>((resolve, reject) => {
    const started = serve({ fetch: application(world).fetch, port, hostname: "127.0.0.1" }, () =>
      resolve(started),
    ) as Server
    started.once("error", reject)
  })
  server.on("upgrade", (request, stream, head) => {
    const address = new URL(request.url ?? "/", "http://local")
    const kind = SOCKETS[address.pathname as keyof typeof SOCKETS]
    const user = userOfToken(world, address.searchParams.get("token") ?? "")
    if (kind && user) return world.hub.accept(kind, user, request, stream, head)
    stream.end(`HTTP/1.1 ${kind ? "401 Unauthorized" : "404 Not Found"}\r\n\r\n`)
  })
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    world,
    async close() {
      stopSimulator()
      world.hub.close()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}
