import {
  isClockTime,
  parseAutomationConfig,
  parseDeviceConfig,
  parseNotifConfig,
  type TagAutomationConfig,
  type TagDeviceConfig,
  type TagNotifConfig,
  type TagRecord,
  type TagUpdatePayload,
} from "@/core/tags"

/** Each category has at most one of these settings. */
export interface MasterSettings {
  notif_config?: TagNotifConfig
  device_config?: TagDeviceConfig
  automation_config?: TagAutomationConfig
}

export interface MasterDraft extends MasterSettings {
  name: string
  description: string
}

function settingsOf(tag: TagRecord): MasterSettings {
  switch (tag.category) {
    case "notificacion":
      return { notif_config: parseNotifConfig(tag.notif_config) }
    case "device":
      return { device_config: parseDeviceConfig(tag.device_config) }
    case "automation":
      return { automation_config: parseAutomationConfig(tag.automation_config) }
    default:
      return {}
  }
}

export function draftOf(tag: TagRecord): MasterDraft {
  return { name: tag.display_name, description: tag.description ?? "", ...settingsOf(tag) }
}

/** What a save sends; nothing while there is nothing to save or something can't be saved. */
export function updateOf(tag: TagRecord, draft: MasterDraft): TagUpdatePayload | null {
  const display_name = draft.name.trim()
  const description = draft.description.trim()
  const quiet = draft.notif_config?.quiet_hours
  if (!display_name) return null
  if (quiet && !(isClockTime(quiet.start) && isClockTime(quiet.end))) return null

  const stored = settingsOf(tag)
  const changed = (Object.keys(stored) as (keyof MasterSettings)[]).filter(
    (member) => JSON.stringify(draft[member]) !== JSON.stringify(stored[member]),
  )
  const isDirty =
    display_name !== tag.display_name ||
    description !== (tag.description ?? "") ||
    changed.length > 0
  if (!isDirty) return null
  return {
    display_name,
    ...(description ? { description } : {}),
    ...Object.fromEntries(changed.map((member) => [member, draft[member]])),
  }
}
