import { randomUUID } from "node:crypto"
import { type Context, Hono } from "hono"
import { Refused } from "../refused"
import { BLANK_TAG } from "../seed"
import type { SessionEnv } from "../session"
import type { World } from "../world"

export interface Tag {
  tag_id: string
  tenant_id: string | null
  slug: string
  display_name: string
  description: string | null
  color: string | null
  icon: string | null
  kind: "system" | "user"
  category: string | null
  applicable_to: string[] | null
  notif_config: object | null
  device_config: { master_device_id?: string | null } | null
  automation_config: object | null
  version: number
  created_by: string | null
  created_via: "ui"
}

export interface TagLink {
  link_id: string
  tag_id: string
  tenant_id: string
  entity_type: string
  entity_id: string
  entity_subref: string | null
  version: number
  created_at: string
}

const CHANGEABLE = [
  "display_name",
  "description",
  "color",
  "icon",
  "applicable_to",
  "notif_config",
  "device_config",
  "automation_config",
]

const pick = (body: Record<string, unknown>, keys: string[]) =>
  Object.fromEntries(Object.entries(body).filter(([key]) => keys.includes(key)))

export function tags(world: World) {
  const routes = new Hono<SessionEnv>()
  const own = (c: Context<SessionEnv>) =>
    world.tags.filter(({ tenant_id }) => [null, c.get("user").tenant_id].includes(tenant_id))
  const tagOf = (c: Context<SessionEnv>) => {
    const tag = own(c).find(({ tag_id }) => tag_id === c.req.param("tagId"))
    if (!tag) throw new Refused(404, "Tag not found")
    return tag
  }
  const linked = (type?: string, id?: string) =>
    world.tagLinks.filter((link) => link.entity_type === type && link.entity_id === id)

  routes.get("/tags", (c) => c.json(own(c)))
  routes.post("/tags", async (c) => {
    const body = await c.req.json()
    if (!/^[a-z]+:[a-z0-9_]+$/.test(body.slug) || !body.display_name) {
      throw new Refused(422, "slug and display_name are needed")
    }
    if (own(c).some(({ slug }) => slug === body.slug)) throw new Refused(409, "Tag exists")
    const tag: Tag = {
      ...BLANK_TAG,
      ...(pick(body, [...CHANGEABLE, "slug", "category"]) as Pick<Tag, "slug" | "display_name">),
      tag_id: randomUUID(),
      tenant_id: c.get("user").tenant_id,
      created_by: c.get("user").id,
    }
    world.tags.push(tag)
    return c.json(tag, 201)
  })

  routes.get("/tags/connectable", (c) => {
    const type = c.req.query("entity_type") ?? ""
    const masters = own(c).filter(
      ({ kind, applicable_to, tag_id }) =>
        kind === "user" &&
        (!applicable_to || applicable_to.includes(type)) &&
        tag_id !== c.req.query("entity_id"),
    )
    return c.json({ masters })
  })
  routes.get("/tags/master-of/:entityId", (c) =>
    c.json(
      own(c).filter(
        ({ device_config }) => device_config?.master_device_id === c.req.param("entityId"),
      ),
    ),
  )
  routes.get("/tags/by-entity/:type/:id", (c) => {
    const { type, id } = c.req.param()
    const ids = linked(type, id).map(({ tag_id }) => tag_id)
    return c.json({
      entity_type: type,
      entity_id: id,
      entity_subref: null,
      tags: own(c).filter(({ tag_id }) => ids.includes(tag_id)),
    })
  })

  const linkTarget = async (c: Context<SessionEnv>) => {
    const body = await c.req.json()
    const tag = own(c).find(({ tag_id, slug }) => tag_id === body.tag_id || slug === body.tag_slug)
    if (!tag) throw new Refused(404, "Tag not found")
    if (!body.entity_type || !body.entity_id) throw new Refused(422, "An entity is needed")
    const subref: string | null = body.entity_subref ?? null
    const existing = linked(body.entity_type, body.entity_id).filter(
      ({ tag_id, entity_subref }) => tag_id === tag.tag_id && entity_subref === subref,
    )
    return { body, tag, subref, existing }
  }
  routes.post("/tags/links", async (c) => {
    const { body, tag, subref, existing } = await linkTarget(c)
    const link: TagLink = existing[0] ?? {
      link_id: randomUUID(),
      tag_id: tag.tag_id,
      tenant_id: c.get("user").tenant_id,
      entity_type: body.entity_type,
      entity_id: body.entity_id,
      entity_subref: subref,
      version: 1,
      created_at: new Date().toISOString(),
    }
    if (!existing[0]) world.tagLinks.push(link)
    return c.json({ links: [link], operation_id: randomUUID() })
  })
  routes.delete("/tags/links", async (c) => {
    const { existing } = await linkTarget(c)
    world.tagLinks = world.tagLinks.filter((link) => !existing.includes(link))
    return c.json({ removed: existing.length })
  })

  routes.get("/tags/:tagId/members", (c) => {
    const { tag_id } = tagOf(c)
    const members = world.tagLinks
      .filter((link) => link.tag_id === tag_id)
      .map(({ entity_type, entity_id, entity_subref }) => ({
        entity_type,
        entity_id,
        entity_subref,
      }))
    return c.json({ members })
  })
  routes.patch("/tags/:tagId", async (c) => {
    const tag = tagOf(c)
    Object.assign(tag, pick(await c.req.json(), CHANGEABLE))
    tag.version += 1
    return c.json(tag)
  })
  routes.delete("/tags/:tagId", (c) => {
    const tag = tagOf(c)
    if (tag.kind === "system") throw new Refused(409, "System tags stay")
    world.tags.splice(world.tags.indexOf(tag), 1)
    world.tagLinks = world.tagLinks.filter(({ tag_id }) => tag_id !== tag.tag_id)
    return c.body(null, 204)
  })
  return routes
}
