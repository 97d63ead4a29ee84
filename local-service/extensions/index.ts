import { Hono } from "hono"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { CATALOGUE } from "./catalogue"
import { mapTiles } from "./mapTiles"
import { moduleControl, modulePackages } from "./modules/packages"

/** Tenant and slug of each extension that is switched on. */
const activeOf = remembered(() => new Set<string>())

function endpoints(world: World) {
  const routes = new Hono<SessionEnv>()
  const find = (slug: string, tenant: string) => {
    const extension = CATALOGUE.find((candidate) => candidate.slug === slug)
    if (!extension) throw new Refused(404, "Extension not found")
    const key = `${tenant}:${slug}`
    return { extension, key, tenant_status: activeOf(world).has(key) ? "active" : "inactive" }
  }
  const shown = (slug: string, tenant: string) => {
    const { extension, tenant_status } = find(slug, tenant)
    return { ...extension, tenant_status }
  }

  routes.get("/extensions", (c) =>
    c.json({ extensions: CATALOGUE.map(({ slug }) => shown(slug, c.get("user").tenant_id)) }),
  )
  routes.get("/extensions/:slug", (c) =>
    c.json(shown(c.req.param("slug"), c.get("user").tenant_id)),
  )
  routes.post("/extensions/:slug/activate", (c) => {
    activeOf(world).add(find(c.req.param("slug"), c.get("user").tenant_id).key)
    return c.json({})
  })
  routes.delete("/extensions/:slug/deactivate", (c) => {
    activeOf(world).delete(find(c.req.param("slug"), c.get("user").tenant_id).key)
    return c.json({})
  })
  return routes
}

export const extensions: Subsystem = {
  api: endpoints,
  open: (world) => new Hono().route("/", modulePackages(world)).route("/", mapTiles()),
  control: moduleControl,
}
