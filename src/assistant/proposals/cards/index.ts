export { actionLabel, actionStatus } from "./model/proposalView"
export { ScheduleProposalCard } from "./ScheduleProposalCard"
