import { differenceInCalendarDays, format, getISOWeek } from "date-fns"
import type { Translate } from "@/i18n"
import { shortMonthIn, type TimelineZoom } from "@/organizer/timeline/scale"

/** Words for the ticks, in the language of the app. */
export function gutterTexts(zoom: TimelineZoom, language: string, today: Date, t: Translate) {
  const written = (options: Intl.DateTimeFormatOptions) => {
    const formatter = new Intl.DateTimeFormat(language, options)
    return (date: Date) => formatter.format(date)
  }
  const weekday = written({ weekday: "short" })
  const day = (date: Date) => `${weekday(date)} ${date.getDate()}`
  const month = shortMonthIn(language)
  // So far away, where only a pick in the calendar leads, "Thu 24" may be of any month.
  const dayOfAny = (date: Date) =>
    Math.abs(differenceInCalendarDays(date, today)) > 31 ? `${day(date)} ${month(date)}` : day(date)
  const time = (date: Date) => format(date, "HH:mm")

  const texts: Record<TimelineZoom, { major: (at: Date) => string; minor: (at: Date) => string }> =
    {
      minute: { major: time, minor: () => "" },
      hour: { major: dayOfAny, minor: time },
      day: { major: dayOfAny, minor: time },
      week: {
        major: (date) => t("organizer.timeline_week", { n: getISOWeek(date) }),
        minor: day,
      },
      month: { major: month, minor: (date) => format(date, "dd") },
      year: { major: (date) => format(date, "yyyy"), minor: month },
    }
  return texts[zoom]
}
