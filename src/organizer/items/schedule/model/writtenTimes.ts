import { format, isSameDay, subMinutes } from "date-fns"
import { i18n, type Translate, writtenDate } from "@/i18n"
import { endOf, type TimelineItem } from "./timelineItem"

/** The end's time, with its day where the item runs past midnight. */
export function writtenEnd(
  item: Pick<TimelineItem, "start" | "durationMin">,
  day: Intl.DateTimeFormatOptions,
): string {
  const end = endOf(item)
  return isSameDay(item.start, subMinutes(end, 1))
    ? format(end, "HH:mm")
    : writtenDate(end, { ...day, hour: "2-digit", minute: "2-digit" })
}

/** As one would say it: "90 min", "4 hours", "23 h 55 min", "2 days". */
export function writtenDuration(minutes: number, t: Translate): string {
  if (minutes === 60) return t("organizer.duration_hour_one")
  if (minutes < 120) return `${minutes} min`
  const days = Math.floor(minutes / 1440)
  const hours = Math.floor((minutes % 1440) / 60)
  if (minutes === hours * 60) return t("organizer.duration_hours", { count: hours })
  const inDays = new Intl.NumberFormat(i18n.language, {
    style: "unit",
    unit: "day",
    unitDisplay: "long",
  })
  return [
    days > 0 && inDays.format(days),
    hours > 0 && `${hours} h`,
    minutes % 60 > 0 && `${minutes % 60} min`,
  ]
    .filter(Boolean)
    .join(" ")
}
