import type { Server } from "node:http"
import type { AddressInfo } from "node:net"
import { serve } from "@hono/node-server"
import { Hono } from "hono"
import { HTTPException } from "hono/http-exception"
import { account } from "./account"
import { assistant } from "./assistant"
import { automation } from "./automation"
import { control } from "./control"
import { devices } from "./devices"
import { extensions } from "./extensions"
import { recordAndDisturb } from "./faults"
import { World } from "./memory"
import { notifications } from "./notifications"
import { organizer } from "./organizer"
import { provisioning } from "./provisioning"
import { hubOf } from "./realtime"
import { requireSession, type SessionEnv, userOfToken } from "./session"
import { settings } from "./settings"
import type { Subsystem } from "./subsystem"
import { tags } from "./tags"
import { team } from "./team"

const SUBSYSTEMS: Subsystem[] = [
  account,
  settings,
  notifications,
  tags,
  // Before the devices, whose addresses would take its own for a device's id.
  provisioning,
  devices,
  automation,
  assistant,
  extensions,
  organizer,
  team,
]

const SOCKETS = {
  "/api/v1/realtime": "devices",
  "/api/v1/notifications/ws": "bells",
} as const

function application(world: World) {
  const app = new Hono()
  const api = new Hono<SessionEnv>().use(requireSession(world))
  const ai = new Hono<SessionEnv>().use(requireSession(world))

  app.use(async (c, next) => {
    await next()
    // The web server's own doesn't follow when a test lets time pass.
    c.header("Date", new Date().toUTCString())
  })
  app.route("/__local", control(world))
  for (const subsystem of SUBSYSTEMS) {
    if (subsystem.control) app.route("/__local", subsystem.control(world))
  }
  app.use(recordAndDisturb(world))
  for (const subsystem of SUBSYSTEMS) {
    if (subsystem.open) app.route("/", subsystem.open(world))
    if (subsystem.api) api.route("/", subsystem.api(world))
    if (subsystem.ai) ai.route("/", subsystem.ai(world))
  }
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
  close(): Promise<void>
}

export async function startService(port = 0): Promise<LocalService> {
  const world = new World()
  const closing = new AbortController()
  const server = await new Promise<Server>((resolve, reject) => {
    const started = serve({ fetch: application(world).fetch, port, hostname: "127.0.0.1" }, () =>
      resolve(started),
    ) as Server
    started.once("error", reject)
  })
  for (const { start } of SUBSYSTEMS) start?.(world, closing.signal)
  server.on("upgrade", (request, stream, head) => {
    const address = new URL(request.url ?? "/", "http://local")
    const kind = SOCKETS[address.pathname as keyof typeof SOCKETS]
    const user = userOfToken(world, address.searchParams.get("token") ?? "")
    if (kind && user) return hubOf(world).accept(kind, user, request, stream, head)
    stream.end(`HTTP/1.1 ${kind ? "401 Unauthorized" : "404 Not Found"}\r\n\r\n`)
  })
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      closing.abort()
      hubOf(world).close()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}
