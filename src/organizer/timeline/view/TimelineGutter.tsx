import { memo, useMemo } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  buildGutterTicks,
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
  type TimeRange,
} from "@/organizer/timeline/scale"
import { type Band, isInBand } from "./model/band"
import { gutterTexts } from "./model/gutterText"

/** The name of a day, week or month, which stays at the top over what begins there. */
export const NAME_PX = 20

interface TimelineGutterProps {
  zoom: TimelineZoom
  range: TimeRange
  todayStart: Date
  band: Band
}

/** The column of times, which stays while the lanes scroll sideways. */
export const TimelineGutter = memo(function TimelineGutter(props: TimelineGutterProps) {
  const { zoom, range, todayStart, band } = props
  const { t, i18n } = useTranslation()
  const ticks = useMemo(() => buildGutterTicks(zoom, range), [zoom, range])
  const texts = gutterTexts(zoom, i18n.language, todayStart, t)
  const topOf = (tick: Date) => minutesBetween(range.rangeStart, tick) * PX_PER_MIN_BY_ZOOM[zoom]

  return (
    <div data-testid="timeline-gutter" className="timeline-gutter">
      {zoom !== "minute" &&
        ticks.minor
          .filter((tick) => isInBand(band, topOf(tick)) && topOf(tick) >= NAME_PX)
          .map((tick) => (
            <span
              key={tick.getTime()}
              data-tick="minor"
              data-below={zoom === "hour" && tick.getHours() === 0}
              className="timeline-tick text-muted-foreground"
              style={{ top: topOf(tick) }}
            >
              {texts.minor(tick)}
            </span>
          ))}
      {ticks.major.map((tick, index) => {
        const top = topOf(tick)
        const next = ticks.major[index + 1]
        const height = topOf(next ?? range.rangeEnd) - top
        const isToday = tick.getTime() === todayStart.getTime()
        const hasRoom = !next || height >= NAME_PX
        return (
          hasRoom &&
          isInBand(band, top, height) && (
            <div key={tick.getTime()} className="timeline-stretch" style={{ top, height }}>
              <span
                data-tick="major"
                data-today={isToday}
                className={cn(
                  "timeline-tick font-semibold",
                  isToday ? "border-leaf font-bold text-leaf" : "border-input",
                )}
              >
                {texts.major(tick)}
                {isToday && ` · ${t("organizer.timeline_today_label")}`}
              </span>
            </div>
          )
        )
      })}
    </div>
  )
})
