export {
  DEFAULT_OVERVIEW_HOLOGRAM_COLOR,
  DEFAULT_OVERVIEW_ROOM_STYLE,
  type HologramColor,
  isOverviewHologramColor,
  isOverviewRoomStyle,
  OVERVIEW_HOLOGRAM_COLORS,
  OVERVIEW_ROOM_STYLES,
  type OverviewRoomStyle,
  rgbCss,
} from "./model/appearance"
export { clampPercent, pageAt } from "./model/levels"
export { buildSparklinePaths, SPARKLINE_BOX, type SparklinePaths } from "./model/sparkline"
export {
  filterPointsToWindow,
  summarizePoints,
  TREND_HOUR_OPTIONS,
  TREND_MIN_SPAN,
  type TrendMetric,
} from "./model/trends"
export { BulbGlyph, FanGlyph } from "./OutputGlyphs"
export { RollingNumber } from "./RollingNumber"
export {
  type OverviewTrends,
  type TrendSparklineInput,
  trendSparklineInput,
  useOverviewTrends,
} from "./useOverviewTrends"
