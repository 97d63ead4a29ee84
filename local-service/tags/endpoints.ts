import { randomUUID } from "node:crypto"
import { type Context, Hono } from "hono"
import type { World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { BLANK_TAG, linkTo, type Tag, tagLinksOf, tagsOf } from "./tags"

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

export function endpoints(world: World) {
  const routes = new Hono<SessionEnv>()
  const own = (c: Context<SessionEnv>) =>
    tagsOf(world).filter(({ tenant_id }) => [null, c.get("user").tenant_id].includes(tenant_id))
  const tagOf = (c: Context<SessionEnv>) => {
    const tag = own(c).find(({ tag_id }) => tag_id === c.req.param("tagId"))
    if (!tag) throw new Refused(404, "Tag not found")
    return tag
  }
  const linked = (type?: string, id?: string) =>
    [...tagLinksOf(world)].filter((link) => link.entity_type === type && link.entity_id === id)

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
    tagsOf(world).push(tag)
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
    const whole = linked(type, id).filter(({ entity_subref }) => !entity_subref)
    const ids = whole.map(({ tag_id }) => tag_id)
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
    const link =
      existing[0] ?? linkTo(tag, c.get("user").tenant_id, body.entity_type, body.entity_id, subref)
    tagLinksOf(world).add(link)
    return c.json({ links: [link], operation_id: randomUUID() })
  })
  routes.delete("/tags/links", async (c) => {
    const { existing } = await linkTarget(c)
    for (const link of existing) tagLinksOf(world).delete(link)
    return c.json({ removed: existing.length })
  })

  routes.get("/tags/:tagId/members", (c) => {
    const { tag_id } = tagOf(c)
    const members = [...tagLinksOf(world)]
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
    tagsOf(world).splice(tagsOf(world).indexOf(tag), 1)
    for (const link of tagLinksOf(world)) {
      if (link.tag_id === tag.tag_id) tagLinksOf(world).delete(link)
    }
    return c.body(null, 204)
  })
  return routes
}
