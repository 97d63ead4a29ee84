export { shortMonthIn } from "./model/monthName"
export { buildGutterTicks, dayDividers, gridLines } from "./model/ticks"
export {
  DAY_MIN,
  DEFAULT_CLIP_MINUTES_BY_ZOOM,
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  snap,
  snapMinutesForZoom,
  TIMELINE_ZOOMS,
  type TimelineZoom,
  type TimeRange,
  visibleRangeForZoom,
} from "./model/zoom"
