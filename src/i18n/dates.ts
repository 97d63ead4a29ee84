import { i18n } from "./translate"

const formats = new Map<string, Intl.DateTimeFormat>()

/** A day or an hour as a reader of the language writes it; nothing for what isn't a date. */
export function writtenDate(
  when: Date | string | number | null | undefined,
  parts: Intl.DateTimeFormatOptions,
  language = i18n.language,
): string {
  const date = new Date(when ?? Number.NaN)
  if (Number.isNaN(date.getTime())) return ""
  const name = `${language} ${JSON.stringify(parts)}`
  let format = formats.get(name)
  if (!format) {
    format = new Intl.DateTimeFormat(language || "en", { timeZone: "UTC", ...parts })
    formats.set(name, format)
  }
  // A formatter keeps the time zone it was made in, but its reader may fly into another one.
  const localMs = parts.timeZone ? 0 : date.getTimezoneOffset() * 60_000
  return format.format(date.getTime() - localMs)
}
