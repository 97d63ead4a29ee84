import type { FeatureFlags } from "@/core/config"
import type { TagRecord } from "./records"

export const TAG_CATEGORY_IDS = ["notificacion", "area", "automation", "note", "device"] as const
export type TagCategoryId = (typeof TAG_CATEGORY_IDS)[number]

export interface TagCategory {
  id: TagCategoryId
  nameKey: `tags.categories.${TagCategoryId}.name`
  descKey: `tags.categories.${TagCategoryId}.desc`
  icon: string
  color: string
}

function category<Id extends TagCategoryId>(id: Id, icon: string, color: string): TagCategory {
  return {
    id,
    nameKey: `tags.categories.${id}.name`,
    descKey: `tags.categories.${id}.desc`,
    icon,
    color,
  }
}

const TAG_CATEGORIES: readonly TagCategory[] = [
  category("notificacion", "bell", "#3b82f6"),
  category("area", "map", "#10b981"),
  category("automation", "repeat", "#f59e0b"),
  category("note", "tag", "#8b5cf6"),
  category("device", "cpu", "#6366f1"),
]

export function getTagCategory(id: unknown): TagCategory | undefined {
  return TAG_CATEGORIES.find((row) => row.id === id)
}

export function isTagCategory(value: unknown): value is TagCategoryId {
  return getTagCategory(value) !== undefined
}

type TagFlags = Pick<FeatureFlags, "tagRoutines" | "tagFreeLabels">

export function visibleTagCategoriesFor(flags: TagFlags): TagCategoryId[] {
  return TAG_CATEGORY_IDS.filter((id) => {
    if (id === "automation") return flags.tagRoutines
    return id !== "note" || flags.tagFreeLabels
  })
}

/** A hidden category has no member, so its readers must default to an empty list. */
export type TagGroups = Partial<Record<TagCategoryId, TagRecord[]>>

export function groupTags(
  tags: readonly TagRecord[],
  visible: readonly TagCategoryId[],
): TagGroups {
  const groups: TagGroups = {}
  for (const id of visible) {
    groups[id] = tags
      .filter((tag) => tag.category === id)
      .sort((a, b) => a.display_name.localeCompare(b.display_name))
  }
  return groups
}
