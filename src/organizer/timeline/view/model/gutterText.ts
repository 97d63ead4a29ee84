import { format, getISOWeek } from "date-fns"
import type { Translate } from "@/i18n"
import { shortMonthIn, type TimelineZoom } from "@/organizer/timeline/scale"

/** Words for the ticks, in the language of the app. */
export function gutterTexts(zoom: TimelineZoom, language: string, t: Translate) {
  const written = (options: Intl.DateTimeFormatOptions) => {
    const formatter = new Intl.DateTimeFormat(language, options)
    return (date: Date) => formatter.format(date)
  }
  const weekday = written({ weekday: "short" })
  const day = (date: Date) => `${weekday(date)} ${date.getDate()}`
  const month = shortMonthIn(language)
  const time = (date: Date) => format(date, "HH:mm")

  const texts: Record<TimelineZoom, { major: (at: Date) => string; minor: (at: Date) => string }> =
    {
      minute: { major: time, minor: () => "" },
      hour: { major: day, minor: time },
      day: { major: day, minor: time },
      week: {
        major: (date) => t("organizer.timeline_week", { n: getISOWeek(date) }),
        minor: day,
      },
      month: { major: month, minor: (date) => format(date, "dd") },
      year: { major: (date) => format(date, "yyyy"), minor: month },
    }
  return texts[zoom]
}
