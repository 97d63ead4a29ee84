export { announceOnTimeline } from "./announcer"
export {
  createTimelineItemActions,
  type TimelineEditResult,
  type TimelineItemActions,
} from "./itemActions"
export { assignTimelineLanes, type TimelineLanes } from "./model/lanes"
export {
  LAST_LOCAL_DATE_TIME,
  localDateTimeToIso,
  toLocalDateTimeInput,
} from "./model/localDateTime"
export {
  endOf,
  eventToTimelineItem,
  TIMELINE_ITEM_STATES,
  type TimelineItem,
  type TimelineItemState,
  type TimelineKind,
  taskToTimelineItem,
  timelineItemTarget,
} from "./model/timelineItem"
export { writtenDuration, writtenEnd } from "./model/writtenTimes"
export { useDayFixedNow, useNowTicker, useTimelineItems } from "./useTimelineItems"
