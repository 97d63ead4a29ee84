/** A Linux that was never told a language names it "C" or "en-US@posix", at which formatters throw. */
export function isLocale(name: string): boolean {
  try {
    return Intl.getCanonicalLocales(name).length > 0
  } catch {
    return false
  }
}
