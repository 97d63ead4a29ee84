export {
  cancelScheduledAction,
  confirmScheduledAction,
  listScheduledActions,
} from "./client"
export { isScheduledActionExpired, type ScheduledAction } from "./model/scheduledAction"
