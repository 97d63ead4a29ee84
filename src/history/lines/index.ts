export type { ChartPoint, ChartPoints, LatestValues, TimeWindow } from "./model/chartPoints"
export { NOBODY, useHistoryOwnerKey } from "./ownerKey"
export { type DeviceValues, useHistoryLatestValues } from "./useHistoryLatestValues"
export { type HistoryLines, useHistoryLines } from "./useHistoryLines"
