import { numberFormat } from "@/history/sensors"
import { type Translate, tKey, writtenDate } from "@/i18n"
import type { TextParams } from "./report"

const ISO_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/

export interface ParamWords {
  t: Translate
  locale: string
  deviceNames: Readonly<Record<string, string>>
}

export function formatFindingParams(
  params: TextParams,
  { t, locale, deviceNames }: ParamWords,
): Record<string, string | number> {
  const shown = ([name, value]: [string, string | number]): string | number => {
    // Only a number picks between "1 gap" and "2 gaps".
    if (name === "count") return value
    if (typeof value === "number") return numberFormat(locale, 0, 2).format(value)
    if (name === "sensor") return t(tKey(`history.v2.sensor_short.${value}`))
    if (name === "device") return deviceNames[value] ?? value
    if (!ISO_TIME.test(value)) return value
    const time = { weekday: "short", hour: "2-digit", minute: "2-digit" } as const
    return writtenDate(value, time, locale)
  }
  return Object.fromEntries(Object.entries(params).map((entry) => [entry[0], shown(entry)]))
}
