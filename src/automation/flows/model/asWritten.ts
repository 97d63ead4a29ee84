import type { Translate } from "@/i18n"

/** For callers without a language: the text written at the call, with its names filled in. */
export const asWritten: Translate = (key, text, values = {}) =>
  typeof text === "string"
    ? text.replace(/\{\{(\w+)\}\}/g, (_, name: string) => String(values[name]))
    : key
