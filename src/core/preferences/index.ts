export { LanguageSync } from "./LanguageSync"
export { MotionAttribute } from "./MotionAttribute"
export {
  isSupportedLanguage,
  isThemeMode,
  type LanguageCode,
  SUPPORTED_LANGUAGES,
  THEME_MODES,
  type ThemeMode,
} from "./model/choices"
export type { UserPreferences } from "./model/preferences"
export { isKnownTimezone, TIMEZONE_NAMES } from "./model/timezones"
export { useAnimationsAllowed, useOwnPreferences } from "./ownPreferences"
export { usePreferencesStore } from "./store"
export { ThemeApplier } from "./ThemeApplier"
export { ThemeSwitchButton } from "./ThemeSwitchButton"
