import { z } from "zod"

const text = z.string().catch("")

/** Kept with whatever can be read of it: the newest one left out would pass for the one before. */
export const inboxNotification = z.object({
  id: z.string(),
  level: z.enum(["info", "warning", "critical"]).catch("info"),
  event_type: text,
  title: text,
  body: text,
  read_at: z.string().nullable().catch(null),
  created_at: text,
})

export type InboxNotification = z.infer<typeof inboxNotification>
