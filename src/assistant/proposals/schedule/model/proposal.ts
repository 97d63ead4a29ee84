import type { ScheduledAction } from "./scheduledAction"

/** An action that the assistant proposed in a conversation, as its stream announces it. */
export interface ScheduleProposal
  extends Pick<
    ScheduledAction,
    | "scheduled_action_id"
    | "conversation_id"
    | "device_id"
    | "action_type"
    | "preview_text"
    | "status"
    | "created_at"
    | "expires_at"
    | "error_message"
  > {
  kind: "device" | "entity"
  payload?: Record<string, unknown>
}

export type ScheduleStatusEvent = Pick<
  ScheduledAction,
  "scheduled_action_id" | "status" | "error_message"
> & {
  event: "schedule.confirmed" | "schedule.executed" | "schedule.cancelled" | "schedule.failed"
}

const SCHEDULE_STATUS_EVENTS: readonly string[] = [
  "schedule.confirmed",
  "schedule.executed",
  "schedule.cancelled",
  "schedule.failed",
] satisfies ScheduleStatusEvent["event"][]

export const isScheduleStatusEvent = (event: { event: string }): event is ScheduleStatusEvent =>
  SCHEDULE_STATUS_EVENTS.includes(event.event)

const FINAL_PROPOSAL_STATUSES = ["executed", "failed", "cancelled"]

export const hasOpenProposals = (proposals: readonly Pick<ScheduleProposal, "status">[]) =>
  proposals.some(({ status }) => !FINAL_PROPOSAL_STATUSES.includes(status))
