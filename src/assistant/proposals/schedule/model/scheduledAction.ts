export interface ScheduledAction {
  scheduled_action_id: string
  tenant_id: string
  conversation_id: string
  proposed_by: string
  device_id: string | null
  action_type: string
  payload: Record<string, unknown>
  preview_text: string
  status: string
  created_at: string
  expires_at?: string | null
  confirmed_at?: string | null
  executed_at?: string | null
  error_message?: string | null
}

export function isScheduledActionExpired(
  { status, expires_at }: Pick<ScheduledAction, "status" | "expires_at">,
  now: number = Date.now(),
): boolean {
  return status === "pending" && Boolean(expires_at) && Date.parse(expires_at as string) <= now
}
