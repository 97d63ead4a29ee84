export { SPARKLINE_BOX, type SparklinePaths, sparklineOf } from "./model/sparkline"
export {
  TREND_HOUR_OPTIONS,
  TREND_MIN_SPAN,
  type TrendMetric,
} from "./model/trends"
export {
  type OverviewTrends,
  type TrendSparklineInput,
  trendSparklineInput,
  useOverviewTrends,
} from "./useOverviewTrends"
