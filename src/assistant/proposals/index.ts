export { ScheduleProposalCard } from "./ScheduleProposalCard"
