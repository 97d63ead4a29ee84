import {
  type EntityTags,
  type TagCreatePayload,
  type TagEntityType,
  type TagLinkRequest,
  type TagMember,
  type TagRecord,
  type TagUpdatePayload,
  tagRecord,
} from "./model/records"

const TENANT = "00000000-0000-4000-8000-0000000000aa"

function createDemoTags() {
  let tags: TagRecord[] = [
    newTag({ slug: "area:greenhouse", display_name: "Greenhouse", category: "area" }),
    newTag({ slug: "notificacion:night", display_name: "Night", category: "notificacion" }),
  ]
  let links: (TagMember & { tag_id: string })[] = []

  function newTag(payload: TagCreatePayload): TagRecord {
    return tagRecord.parse({
      ...payload,
      tag_id: crypto.randomUUID(),
      tenant_id: TENANT,
      kind: "user",
      version: 1,
    })
  }
  function idOf(request: TagLinkRequest): string {
    return request.tag_id ?? tags.find((tag) => tag.slug === request.tag_slug)?.tag_id ?? ""
  }
  function isLinked(tag: TagRecord, type: TagEntityType, id: string): boolean {
    return links.some(
      (link) => link.tag_id === tag.tag_id && link.entity_type === type && link.entity_id === id,
    )
  }

  return {
    list: () => tags,
    create(payload: TagCreatePayload) {
      const tag = newTag(payload)
      tags = [...tags, tag]
      return tag
    },
    update(tagId: string, payload: TagUpdatePayload) {
      tags = tags.map((tag) =>
        tag.tag_id === tagId ? { ...tag, ...payload, version: tag.version + 1 } : tag,
      )
      return tagRecord.parse(tags.find((tag) => tag.tag_id === tagId))
    },
    remove(tagId: string) {
      tags = tags.filter((tag) => tag.tag_id !== tagId)
      links = links.filter((link) => link.tag_id !== tagId)
    },
    members: (tagId: string): TagMember[] => links.filter((link) => link.tag_id === tagId),
    link(request: TagLinkRequest) {
      const { entity_type, entity_id } = request
      const tag_id = idOf(request)
      links = [...links, { tag_id, entity_type, entity_id }]
      const link = { link_id: crypto.randomUUID(), tag_id, entity_type, entity_id }
      return {
        links: [{ ...link, version: 1, tenant_id: TENANT }],
        operation_id: crypto.randomUUID(),
      }
    },
    unlink(request: TagLinkRequest) {
      const tagId = idOf(request)
      const kept = links.filter(
        (link) => link.tag_id !== tagId || link.entity_id !== request.entity_id,
      )
      const removed = links.length - kept.length
      links = kept
      return { removed }
    },
    ofEntity: (type: TagEntityType, id: string): EntityTags => ({
      entity_type: type,
      entity_id: id,
      entity_subref: null,
      tags: tags.filter((tag) => isLinked(tag, type, id)),
    }),
    masterOf: (id: string) => tags.filter((tag) => tag.device_config?.master_device_id === id),
  }
}

export type DemoTags = ReturnType<typeof createDemoTags>
export const demoTags = createDemoTags()
