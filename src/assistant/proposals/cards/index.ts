export { actionLabel } from "./model/proposalView"
export { ScheduleProposalCard } from "./ScheduleProposalCard"
