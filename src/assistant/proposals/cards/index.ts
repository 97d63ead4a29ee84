export { actionStatus, keptActionView, proposalLabel } from "./model/proposalView"
export { ProposalChips } from "./ProposalChips"
export { ScheduleProposalCard } from "./ScheduleProposalCard"
