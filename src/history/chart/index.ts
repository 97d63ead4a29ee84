export { HistoryChartCard } from "./HistoryChartCard"
export type { HistoryChartItem } from "./model/items"
export { useChartView } from "./useChartView"
