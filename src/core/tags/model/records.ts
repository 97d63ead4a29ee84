import { z } from "zod"
import { readableRecords } from "@/core/answers"

const CLOCK_TIME = /^([01]\d|2[0-3]):[0-5]\d$/
export const isClockTime = (text: string) => CLOCK_TIME.test(text)

const time = z.string().regex(CLOCK_TIME, "expected HH:MM (00:00–23:59)")
const uuid = z.guid()
const createdVia = z.enum(["ui", "api", "ai_direct", "ai_confirmed"]).optional()

const quietHours = z.object({
  enabled: z.boolean().default(false),
  start: time.default("22:00"),
  end: time.default("07:00"),
  except_critical: z.boolean().default(true),
})

const repeat = z.object({
  enabled: z.boolean().default(false),
  every_seconds: z.int().min(1).max(86_400).default(1800),
  max: z.int().min(1).max(20).default(3),
})

const notifConfig = z.object({
  active: z.boolean().default(true),
  level: z.enum(["auto", "info", "warning", "critical"]).default("warning"),
  channels: z.array(z.enum(["in_app", "push"])).default(["in_app", "push"]),
  delay_seconds: z.int().min(0).max(600).default(0),
  quiet_hours: quietHours.prefault({}),
  repeat: repeat.prefault({}),
})

const deviceConfig = z.object({ master_device_id: uuid.nullable().default(null) })

const automationConfig = z.object({
  kind: z.literal("schedule").default("schedule"),
  active: z.boolean().default(true),
  criteria: z.string().max(256).nullable().default(null),
})

/** One bad time in one stored tag would keep every tag from being read, and so from being mended. */
const storedNotifConfig = notifConfig.extend({
  quiet_hours: quietHours
    .extend({
      start: time.default("22:00").catch("22:00"),
      end: time.default("07:00").catch("07:00"),
    })
    .prefault({}),
})

export type TagNotifConfig = z.infer<typeof notifConfig>
export type TagDeviceConfig = z.infer<typeof deviceConfig>
export type TagAutomationConfig = z.infer<typeof automationConfig>

export const parseNotifConfig = (value?: unknown) => notifConfig.parse(value ?? {})
export const parseDeviceConfig = (value?: unknown) => deviceConfig.parse(value ?? {})
export const parseAutomationConfig = (value?: unknown) => automationConfig.parse(value ?? {})

export const tagRecord = z.object({
  tag_id: uuid,
  tenant_id: uuid.nullable(),
  slug: z.string(),
  display_name: z.string(),
  description: z.string().nullish(),
  color: z.string().nullish(),
  icon: z.string().nullish(),
  kind: z.enum(["system", "user"]),
  category: z.string().nullish(),
  applicable_to: z.array(z.string()).nullish(),
  notif_config: storedNotifConfig.nullish(),
  device_config: deviceConfig.nullish(),
  automation_config: automationConfig.nullish(),
  version: z.int().min(1),
  created_by: uuid.nullish(),
  created_via: createdVia,
})
export type TagRecord = z.infer<typeof tagRecord>

export const tagList = z.unknown().transform((list) => readableRecords(tagRecord, list))

const tagEntityType = z.enum([
  "device",
  "room",
  "room_3d",
  "logic_room",
  "task",
  "event",
  "note",
  "tag",
])
export type TagEntityType = z.infer<typeof tagEntityType>

const tagLinkRecord = z.object({
  link_id: uuid,
  tag_id: uuid,
  entity_type: tagEntityType,
  entity_id: uuid,
  entity_subref: z.string().nullish(),
  version: z.int().min(1),
  tenant_id: uuid,
  b2b_operator_id: uuid.nullish(),
  created_via: createdVia,
  source_conversation_id: uuid.nullish(),
  source_action_id: uuid.nullish(),
  operation_id: uuid.nullish(),
  created_by: uuid.nullish(),
  created_at: z.string().optional(),
})

export const linkAnswer = z.object({ links: z.array(tagLinkRecord), operation_id: z.string() })
export const unlinkAnswer = z.object({ removed: z.int() })

export const entityTags = z.object({
  entity_type: z.string(),
  entity_id: z.string(),
  entity_subref: z.string().nullable(),
  tags: tagList,
})
export type EntityTags = z.infer<typeof entityTags>

export interface TagMember {
  entity_type: TagEntityType
  entity_id: string
  entity_subref?: string | null
}

export interface TagLinkRequest extends TagMember {
  tag_id?: string
  tag_slug?: string
}

interface TagSettings {
  description?: string | null
  color?: string | null
  icon?: string | null
  applicable_to?: string[] | null
  device_config?: TagDeviceConfig | null
  automation_config?: TagAutomationConfig | null
}

export interface TagCreatePayload extends TagSettings {
  slug: string
  display_name: string
  category?: string
}

export interface TagUpdatePayload extends TagSettings {
  display_name?: string
  notif_config?: TagNotifConfig | null
}
