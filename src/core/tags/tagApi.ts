import { isEndToEndMode } from "@/core/config"
import { client, pathSegment } from "@/core/http"
import type { DemoTags } from "./demoTags"
import {
  type EntityTags,
  entityTags,
  linkAnswer,
  type TagCreatePayload,
  type TagEntityType,
  type TagLinkRequest,
  type TagMember,
  type TagRecord,
  type TagUpdatePayload,
  tagList,
  tagRecord,
  unlinkAnswer,
} from "./model/records"

async function orDemo<T>(call: Promise<T>, demo: (tags: DemoTags) => T): Promise<T> {
  try {
    return await call
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return demo((await import("./demoTags")).demoTags)
  }
}

function entityPath(type: TagEntityType, id: string): string {
  return `${pathSegment(type)}/${pathSegment(id)}`
}

export function listTags(): Promise<TagRecord[]> {
  return orDemo(
    client.get("/tags").then(({ data }) => tagList.parse(data || [])),
    (demo) => demo.list(),
  )
}

export function createTag(payload: TagCreatePayload): Promise<TagRecord> {
  return orDemo(
    client.post("/tags", payload).then(({ data }) => tagRecord.parse(data)),
    (demo) => demo.create(payload),
  )
}

export function updateTag(tagId: string, payload: TagUpdatePayload): Promise<TagRecord> {
  return orDemo(
    client.patch(`/tags/${pathSegment(tagId)}`, payload).then(({ data }) => tagRecord.parse(data)),
    (demo) => demo.update(tagId, payload),
  )
}

export function deleteTag(tagId: string): Promise<void> {
  return orDemo(
    client.delete(`/tags/${pathSegment(tagId)}`).then(() => undefined),
    (demo) => demo.remove(tagId),
  )
}

export function getTagMembers(tagId: string): Promise<TagMember[]> {
  return orDemo(
    client
      .get(`/tags/${pathSegment(tagId)}/members`)
      .then(({ data }) => (Array.isArray(data?.members) ? data.members : [])),
    (demo) => demo.members(tagId),
  )
}

export function linkTag(request: TagLinkRequest) {
  return orDemo(
    client.post("/tags/links", request).then(({ data }) => linkAnswer.parse(data)),
    (demo) => demo.link(request),
  )
}

export function unlinkTag(request: TagLinkRequest) {
  return orDemo(
    client.delete("/tags/links", { data: request }).then(({ data }) => unlinkAnswer.parse(data)),
    (demo) => demo.unlink(request),
  )
}

export function getEntityTags(type: TagEntityType, id: string): Promise<EntityTags> {
  return orDemo(
    client
      .get(`/tags/by-entity/${entityPath(type, id)}`)
      .then(({ data }) => entityTags.parse(data)),
    (demo) => demo.ofEntity(type, id),
  )
}

export function getConnectableMasters(type: TagEntityType, id: string): Promise<TagRecord[]> {
  return orDemo(
    client
      .get("/tags/connectable", { params: { entity_type: type, entity_id: id } })
      .then(({ data }) => tagList.parse(data?.masters)),
    (demo) => demo.list(),
  )
}

export function getMasterOf(entityId: string): Promise<TagRecord[]> {
  return orDemo(
    client
      .get(`/tags/master-of/${pathSegment(entityId)}`)
      .then(({ data }) => tagList.parse(data || [])),
    (demo) => demo.masterOf(entityId),
  )
}
