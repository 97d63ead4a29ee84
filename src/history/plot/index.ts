export { renderHistoryChart } from "./draw/renderHistoryChart"
export {
  CHART_MARGINS,
  CHART_THEMES,
  type ChartInput,
  type ChartLine,
  intervalCount,
  plotOf,
} from "./model/chartInput"
export { inkOn } from "./model/colors"
export { isLive, latestIn, newestIn, pointAtTime, pointsIn } from "./model/points"
export { type FamilyScales, type Scale, scalesForView } from "./model/scales"
export { assignSeriesStyles, type SeriesStyle } from "./model/seriesStyles"
export { CLOCK } from "./model/timeTicks"
