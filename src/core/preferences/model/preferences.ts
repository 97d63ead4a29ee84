/** The service's copy of a user's preferences, kept whole as received. */
export interface UserPreferences {
  theme?: string
  language?: string
  timezone?: string
  reduce_animations?: boolean
  overview_room_style?: string
  overview_hologram_color?: string
  notif_info_enabled?: boolean
  notif_warning_enabled?: boolean
  notif_critical_enabled?: boolean
  [member: string]: unknown
}

function normalizeValue(key: string, value: unknown): unknown {
  if (typeof value !== "string") return value
  const text = value.trim()
  return key === "language" || key === "theme" ? text.toLowerCase() : text
}

export function normalizePreferencePatch(patch: UserPreferences): UserPreferences {
  return Object.fromEntries(
    Object.entries(patch)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([key, value]) => [key, normalizeValue(key, value)]),
  )
}

/** The first member of a patch that would change the stored copy. */
export function firstChange(patch: UserPreferences, stored: UserPreferences): string | undefined {
  return Object.keys(patch).find((key) => patch[key] !== stored[key])
}

/** Takes over the theme of builds that knew only light and dark. */
export function migrateSettings(stored: unknown): unknown {
  const { darkMode } = (stored ?? {}) as { darkMode?: unknown }
  return typeof darkMode === "boolean" ? { theme: darkMode ? "dark" : "light" } : stored
}
