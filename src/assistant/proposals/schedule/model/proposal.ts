import { z } from "zod"
import { type ScheduledAction, scheduledAction } from "./scheduledAction"

/** An action that the assistant proposed in a conversation, as its stream announces it. */
export const scheduleProposal = scheduledAction
  .omit({ tenant_id: true, proposed_by: true, confirmed_at: true, executed_at: true })
  .extend({ kind: z.enum(["device", "entity"]).catch("device") })

export type ScheduleProposal = z.infer<typeof scheduleProposal>

export const scheduleStatusEvent = scheduledAction
  .pick({ scheduled_action_id: true, status: true, error_message: true })
  .extend({
    event: z.enum([
      "schedule.confirmed",
      "schedule.executed",
      "schedule.cancelled",
      "schedule.failed",
    ]),
  })

export type ScheduleStatusEvent = z.infer<typeof scheduleStatusEvent>

const FINAL_PROPOSAL_STATUSES = ["executed", "failed", "cancelled"]

export const hasOpenProposals = (proposals: readonly Pick<ScheduledAction, "status">[]) =>
  proposals.some(({ status }) => !FINAL_PROPOSAL_STATUSES.includes(status))
