export {
  cancelScheduledAction,
  confirmScheduledAction,
  listScheduledActions,
} from "./client"
export {
  hasOpenProposals,
  type ScheduleProposal,
  type ScheduleStatusEvent,
  scheduleProposal,
  scheduleStatusEvent,
} from "./model/proposal"
export { isScheduledActionExpired, type ScheduledAction } from "./model/scheduledAction"
export { useActionOutcome } from "./useActionOutcome"
export { useScheduleEvents } from "./useScheduleEvents"
