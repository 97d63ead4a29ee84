import { createHash } from "node:crypto"
import { strToU8, zipSync } from "fflate"
import { Hono } from "hono"
import { remembered, type World } from "../memory"

const BUNDLE = zipSync({ "index.html": strToU8("A newer Caldrimo") }, { mtime: "2026-01-01" })

/** What the hosts find when they look for an update; at first they run the newest version. */
const manifestsOf = remembered(() => ({
  mobile: {
    version: "1.0.0",
    url: "/api/v1/updates/bundle.zip",
    checksum: createHash("sha256").update(BUNDLE).digest("hex"),
    releaseDate: "2026-01-12T08:00:00Z",
  },
  desktop: {
    hasUpdate: false,
    latestVersion: "1.0.0",
    releaseDate: "2026-01-12T08:00:00Z",
    lastUpdateDate: "2026-01-13T18:20:00Z",
  },
}))

export function updates(world: World) {
  const routes = new Hono()
  routes.get("/api/v1/updates/mobile.json", (c) => c.json(manifestsOf(world).mobile))
  routes.get("/api/v1/updates/desktop.json", (c) => c.json(manifestsOf(world).desktop))
  routes.get("/api/v1/updates/bundle.zip", (c) => c.body(new Uint8Array(BUNDLE).buffer))
  return routes
}

export function updateControl(world: World) {
  const routes = new Hono()
  routes.patch("/updates/:host{mobile|desktop}", async (c) => {
    const host = c.req.param("host") as "mobile" | "desktop"
    Object.assign(manifestsOf(world)[host], await c.req.json())
    return c.json({})
  })
  return routes
}
