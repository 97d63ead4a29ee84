export { HistoryExpertCard } from "./HistoryExpertCard"
