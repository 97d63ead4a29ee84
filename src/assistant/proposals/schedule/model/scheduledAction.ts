import { z } from "zod"

const moment = z.string().nullish().catch(null)
const text = z.string().catch("")

/** An action that the assistant proposed, as the service keeps it. */
export const scheduledAction = z.object({
  scheduled_action_id: z.string(),
  tenant_id: text,
  conversation_id: text,
  proposed_by: text,
  // Whoever confirms must know what will be switched: an odd device, action or value isn't left out.
  device_id: z
    .string()
    .nullish()
    .transform((id) => id ?? null),
  action_type: z.string(),
  payload: z
    .record(z.string(), z.unknown())
    .nullish()
    .transform((payload) => payload ?? {}),
  preview_text: text,
  status: z.string().min(1),
  created_at: text,
  expires_at: moment,
  confirmed_at: moment,
  executed_at: moment,
  error_message: z.string().nullish().catch(null),
})

export type ScheduledAction = z.infer<typeof scheduledAction>

export function isScheduledActionExpired(
  { status, expires_at }: Pick<ScheduledAction, "status" | "expires_at">,
  now: number,
): boolean {
  return status === "pending" && Boolean(expires_at) && Date.parse(expires_at as string) <= now
}
