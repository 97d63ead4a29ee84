import { z } from "zod"

export const inboxNotification = z.object({
  id: z.string(),
  level: z.enum(["info", "warning", "critical"]).catch("info"),
  event_type: z.string(),
  title: z.string(),
  body: z.string(),
  read_at: z.string().nullable().default(null),
  created_at: z.string(),
})

export type InboxNotification = z.infer<typeof inboxNotification>
