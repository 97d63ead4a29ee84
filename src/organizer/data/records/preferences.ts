import { logger } from "@/core/log"
import type { SqlTransaction } from "@/core/sqlite"
import {
  boolean,
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import { OrganizerValidationError } from "@/organizer/data/scope"

export const ARC_DAYS_CHOICES = [7, 30, 90, 180, 365] as const

export interface OrganizerPreferences {
  column_count: number
  arc_days: number
  reminders_enabled: boolean
  reminders_show_title: boolean
}

export type OrganizerPreferenceName = keyof OrganizerPreferences

export const ORGANIZER_PREFERENCE_DEFAULTS: Readonly<OrganizerPreferences> = {
  column_count: 4,
  arc_days: 90,
  reminders_enabled: false,
  reminders_show_title: false,
}

export const isColumnCount = (value: number) => Number.isInteger(value) && value >= 4 && value <= 50
export const isArcDays = (value: number) => ARC_DAYS_CHOICES.some((days) => days === value)

const NUMBERS = { column_count: isColumnCount, arc_days: isArcDays }
const isNumberName = (name: string): name is keyof typeof NUMBERS => Object.hasOwn(NUMBERS, name)

function encode(name: OrganizerPreferenceName, value: unknown): string {
  if (!isNumberName(name)) return String(boolean(value))
  if (typeof value !== "number" || !NUMBERS[name](value)) {
    throw new OrganizerValidationError("valor de preferencia fuera de rango")
  }
  return String(value)
}

function decode(name: OrganizerPreferenceName, stored: string): number | boolean | undefined {
  if (!isNumberName(name)) return { "1": true, "0": false }[stored]
  const value = /^\d+$/.test(stored) ? Number(stored) : Number.NaN
  return NUMBERS[name](value) ? value : undefined
}

export type PreferencesRepository = ReturnType<typeof createPreferencesRepository>

export function createPreferencesRepository({ db, scope, now }: RecordsContext) {
  const ids = scopeIds(scope)

  async function get<Name extends OrganizerPreferenceName>(
    name: Name,
    tx?: SqlTransaction,
  ): Promise<OrganizerPreferences[Name]> {
    const [row] = await reader(db, tx).all<{ value: string }>(
      `SELECT value FROM preferences WHERE ${IN_SCOPE} AND key = ?`,
      [...ids, name],
    )
    const value = row && decode(name, row.value)
    if (row && value === undefined) {
      logger.warn(`[organizer] preferencia ${name} con valor inválido; uso el valor por defecto`)
    }
    return (value ?? ORGANIZER_PREFERENCE_DEFAULTS[name]) as OrganizerPreferences[Name]
  }

  return {
    get,

    getAll: async (): Promise<OrganizerPreferences> => ({
      column_count: await get("column_count"),
      arc_days: await get("arc_days"),
      reminders_enabled: await get("reminders_enabled"),
      reminders_show_title: await get("reminders_show_title"),
    }),

    set: <Name extends OrganizerPreferenceName>(
      name: Name,
      value: OrganizerPreferences[Name],
      tx?: SqlTransaction,
    ): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        if (!Object.hasOwn(ORGANIZER_PREFERENCE_DEFAULTS, name)) {
          throw new OrganizerValidationError("preferencia desconocida")
        }
        const stored = encode(name, value)
        await tx.run(`DELETE FROM preferences WHERE ${IN_SCOPE} AND key = ?`, [...ids, name])
        await insertRow(tx, scope, "preferences", { key: name, value: stored, updated_at: now() })
      }),
  }
}
