import { differenceInCalendarDays } from "date-fns"
import { CLOCK } from "@/history/plot"
import { numberFormat, type SensorFamily } from "@/history/sensors"
import { type Translate, writtenDate } from "@/i18n"

interface Moment {
  time: number
  now: number
  locale: string
}

export function formatMomentLabel(t: Translate, { time, now, locale }: Moment): string {
  const clock = writtenDate(time, CLOCK, locale)
  const days = differenceInCalendarDays(now, time)
  if (days === 0) return t("history.v2.today_at", "Hoy {{time}}", { time: clock })
  if (days === 1) return t("history.v2.yesterday_at", "Ayer {{time}}", { time: clock })
  const date = writtenDate(time, { weekday: "short", day: "numeric", month: "short" }, locale)
  // The one in "27.12", as Bulgarian has it, parts the day from its month.
  return `${date.replace(/\.(?!\d)/g, "")} ${clock}`
}

export const formatAxisValue =
  (locale: string) =>
  (family: SensorFamily, value: number): string => {
    // Close ticks need the second decimal: 0.95 and 1.00 must not both read "1.0".
    if (family === "vpd") return numberFormat(locale, 1, 2).format(value)
    if (Math.abs(value) >= 1000) return `${numberFormat(locale, 0, 2).format(value / 1000)}k`
    return numberFormat(locale, 0, 1).format(value)
  }
