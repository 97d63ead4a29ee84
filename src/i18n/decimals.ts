import { i18n } from "./translate"

const signs = new Map<string, string>()

function decimalSign(language: string): string {
  const known = signs.get(language)
  if (known) return known
  const parts = new Intl.NumberFormat(language).formatToParts(0.5)
  const sign = parts.find(({ type }) => type === "decimal")?.value ?? "."
  signs.set(language, sign)
  return sign
}

/** For reading, never for a number field: those take a point in every language. */
export function withDecimals(value: number, decimals: number, language = i18n.language): string {
  return value.toFixed(decimals).replace(".", decimalSign(language || "en"))
}
