import { z } from "zod"
import { scheduleProposal, scheduleStatusEvent } from "@/assistant/proposals/schedule"

const note = z.string().catch("")
const code = z.string().optional().catch(undefined)

const warning = z.object({ event: z.literal("message.warning"), code: note, message: note })

const chatStreamEvent = z.discriminatedUnion("event", [
  z.object({
    event: z.literal("message.started"),
    conversation_id: z.string(),
    request_id: note,
  }),
  z.object({ event: z.literal("message.delta"), content: z.string() }),
  z.object({ event: z.literal("tool.intent"), name: z.string() }),
  z.object({ event: z.literal("tool.result.summary") }),
  warning,
  z.object({ event: z.literal("message.completed"), finish_reason: code }),
  // However odd, it ends the answer.
  z.object({ event: z.literal("message.error"), message: note, code }),
  scheduleProposal.extend({ event: z.literal("schedule.proposed") }),
  scheduleStatusEvent,
])

export type ChatWarning = z.infer<typeof warning>

/** What the service says while it answers. */
export type ChatStreamEvent = z.infer<typeof chatStreamEvent>

/** Null for what can't be read, and for events that nobody here knows. */
export const readChatEvent = (event: unknown): ChatStreamEvent | null =>
  chatStreamEvent.safeParse(event).data ?? null
