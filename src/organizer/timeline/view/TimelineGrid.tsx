import { memo, useMemo } from "react"
import { laneStyle } from "@/organizer/timeline/clips"
import {
  dayDividers,
  gridLines,
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
  type TimeRange,
} from "@/organizer/timeline/scale"
import { type Band, isInBand } from "./model/band"

interface TimelineGridProps {
  zoom: TimelineZoom
  range: TimeRange
  /** For each lane whether anything stands in it. */
  lanesInUse: readonly boolean[]
  band: Band
}

/** What lies under the clips: lanes, hours and days. */
export const TimelineGrid = memo(function TimelineGrid(props: TimelineGridProps) {
  const { zoom, range, lanesInUse, band } = props
  const lines = useMemo(() => gridLines(zoom, range), [zoom, range])
  const days = useMemo(() => dayDividers(zoom, range), [zoom, range])
  const topOf = (at: Date) => minutesBetween(range.rangeStart, at) * PX_PER_MIN_BY_ZOOM[zoom]
  const near = (at: Date) => isInBand(band, topOf(at))
  return (
    <div aria-hidden>
      {lanesInUse.map((isInUse, lane) => (
        <div
          // biome-ignore lint/suspicious/noArrayIndexKey: a lane is its number
          key={lane}
          data-testid="timeline-slot-reel"
          data-reel-index={lane}
          data-in-use={isInUse}
          className="timeline-lane"
          style={laneStyle(lane, lanesInUse.length)}
        />
      ))}
      {lines.filter(near).map((at) => (
        <div
          key={at.getTime()}
          data-testid="timeline-grid-line"
          className="timeline-line"
          style={{ top: topOf(at) }}
        />
      ))}
      {days.filter(near).map((at) => (
        <div
          key={at.getTime()}
          data-testid="timeline-day-divider"
          className="timeline-day-divider"
          style={{ top: topOf(at) }}
        />
      ))}
    </div>
  )
})
