import { randomUUID } from "node:crypto"
import { FLOWER_TENT, GREEN_ROOM, VEG_ROOM } from "../ids"
import { remembered } from "../memory"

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

export const BLANK_TAG = {
  description: null,
  color: null,
  icon: null,
  kind: "user",
  category: null,
  applicable_to: null,
  notif_config: null,
  device_config: null,
  automation_config: null,
  version: 1,
  created_by: null,
  created_via: "ui",
} as const

const tag = (number: number, category: string, name: string, rest: Partial<Tag> = {}): Tag => ({
  ...BLANK_TAG,
  tag_id: `5a9c3e11-000${number}-4d0e-8f21-3b7a90c40${number}00`,
  tenant_id: GREEN_ROOM,
  slug: `${category}:${name.toLowerCase().replaceAll(" ", "_")}`,
  display_name: name,
  category,
  ...rest,
})

const TAGS: Tag[] = [
  tag(1, "notificacion", "Night watch", { color: "#3b82f6" }),
  tag(2, "notificacion", "Everybody"),
  tag(3, "area", "Ground floor"),
  tag(4, "device", "Climate leaders", { device_config: { master_device_id: FLOWER_TENT } }),
  tag(5, "automation", "Lights out"),
]

/** Tag and the devices that carry it. */
const TAGGED: [string, string[]][] = [
  ["notificacion:night_watch", [FLOWER_TENT]],
  ["area:ground_floor", [FLOWER_TENT, VEG_ROOM]],
  ["device:climate_leaders", [VEG_ROOM]],
]

export const tagsOf = remembered(() => structuredClone(TAGS))

export const linkTo = (
  { tag_id }: Tag,
  tenant_id: string,
  entity_type: string,
  entity_id: string,
  entity_subref: string | null = null,
): TagLink => ({
  link_id: randomUUID(),
  tag_id,
  tenant_id,
  entity_type,
  entity_id,
  entity_subref,
  version: 1,
  created_at: new Date().toISOString(),
})

export const tagLinksOf = remembered(
  () =>
    new Set(
      TAGGED.flatMap(([slug, devices]) => {
        const tag = TAGS.find((candidate) => candidate.slug === slug)
        if (!tag) throw new Error(`The seed has no tag ${slug}`)
        return devices.map((device): TagLink => linkTo(tag, GREEN_ROOM, "device", device))
      }),
    ),
)
