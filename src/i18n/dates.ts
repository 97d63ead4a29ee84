import { isLocale } from "./isLocale"
import { i18n } from "./translate"

const formats = new Map<string, Intl.DateTimeFormat>()

/** Somebody who reads English in Britain writes "27 Dec": the app only knows the language. */
function regionalLocale(language: string): string {
  const isOfLanguage = (name: string) => name === language || name.startsWith(`${language}-`)
  return navigator.languages.find((name) => isOfLanguage(name) && isLocale(name)) ?? language
}

/** A day or an hour as a reader of the language writes it; nothing for what isn't a date. */
export function writtenDate(
  when: Date | string | number | null | undefined,
  parts: Intl.DateTimeFormatOptions,
  language = i18n.language,
): string {
  const date = new Date(when ?? Number.NaN)
  if (Number.isNaN(date.getTime())) return ""
  const locale = regionalLocale(language || "en")
  const name = `${locale} ${JSON.stringify(parts)}`
  let format = formats.get(name)
  if (!format) {
    // The timeline and the controllers' schedules know no "PM" either.
    format = new Intl.DateTimeFormat(locale, { timeZone: "UTC", hourCycle: "h23", ...parts })
    formats.set(name, format)
  }
  // A formatter keeps the time zone it was made in, but its reader may fly into another one.
  const localMs = parts.timeZone ? 0 : date.getTimezoneOffset() * 60_000
  return format.format(date.getTime() - localMs)
}
