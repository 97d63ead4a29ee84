/*
 * Moves two numbers from key-value storage into the preferences, dropping values that don't pass
 * their check.
 */
import { kvStorage } from "@/core/storage"
import { isArcDays, isColumnCount, type PreferencesRepository } from "@/organizer/data/records"

const COLUMN_COUNT_KEY = "caldrimo.organizer.columnCount"
const ARC_DAYS_KEY = "caldrimo.organizer.arcDays"

/** Earlier versions kept these two beside the database, one for all users of the device. */
export async function migrateLegacyOrganizerPrefs(
  preferences: Pick<PreferencesRepository, "set">,
): Promise<void> {
  const columnCount = storedNumber(COLUMN_COUNT_KEY)
  if (isColumnCount(columnCount)) await preferences.set("column_count", columnCount)
  // Removed even if the value was refused, but not if `set` throws: then the key stays for another
  // attempt.
  kvStorage.remove(COLUMN_COUNT_KEY)

  const arcDays = storedNumber(ARC_DAYS_KEY)
  if (isArcDays(arcDays)) await preferences.set("arc_days", arcDays)
  kvStorage.remove(ARC_DAYS_KEY)
}

/**
 * A missing key has to give NaN, as `Number(null)` would be 0.
 */
const storedNumber = (key: string) => Number(kvStorage.getRaw(key) ?? Number.NaN)
