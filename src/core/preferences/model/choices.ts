export const SUPPORTED_LANGUAGES = [
  { value: "en", label: "English", flag: "🇬🇧" },
  { value: "es", label: "Español", flag: "🇪🇸" },
  { value: "it", label: "Italiano", flag: "🇮🇹" },
  { value: "de", label: "Deutsch", flag: "🇩🇪" },
  { value: "fr", label: "Français", flag: "🇫🇷" },
  { value: "nl", label: "Nederlands", flag: "🇳🇱" },
  { value: "pl", label: "Polski", flag: "🇵🇱" },
  { value: "cs", label: "Čeština", flag: "🇨🇿" },
  { value: "hu", label: "Magyar", flag: "🇭🇺" },
  { value: "ro", label: "Română", flag: "🇷🇴" },
  { value: "bg", label: "Български", flag: "🇧🇬" },
] as const

export type LanguageCode = (typeof SUPPORTED_LANGUAGES)[number]["value"]

export function isSupportedLanguage(code: unknown): code is LanguageCode {
  return SUPPORTED_LANGUAGES.some(({ value }) => value === code)
}

export const THEME_MODES = ["auto", "light", "dark"] as const
export type ThemeMode = (typeof THEME_MODES)[number]

export function isThemeMode(value: unknown): value is ThemeMode {
  return THEME_MODES.some((mode) => mode === value)
}

export function normalizeThemeMode(value: unknown): ThemeMode {
  return isThemeMode(value) ? value : "auto"
}
