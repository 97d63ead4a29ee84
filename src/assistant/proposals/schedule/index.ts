export {
  cancelScheduledAction,
  confirmScheduledAction,
  listScheduledActions,
} from "./client"
export {
  hasOpenProposals,
  isScheduleStatusEvent,
  type ScheduleProposal,
  type ScheduleStatusEvent,
} from "./model/proposal"
export { isScheduledActionExpired, type ScheduledAction } from "./model/scheduledAction"
export { useScheduleEvents } from "./useScheduleEvents"
