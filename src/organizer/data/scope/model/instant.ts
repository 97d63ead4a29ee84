/**
 * A point in time as the organizer stores it: `2026-03-10T10:00:00.000000Z`. Of one width and in one
 * zone, instants sort and compare as plain text.
 */
export type CanonicalInstant = string

export type InstantInput = Date | string

export class InstantError extends Error {
  override readonly name = "InstantError"
}

const CANONICAL = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{6}Z$/
const WITH_ZONE = /^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d)(?:\.(\d{1,9}))?(?:Z|([+-])(\d\d):(\d\d))$/

/** Looks at the form only: the thirtieth of February has it too. */
export function isCanonicalInstant(value: unknown): value is CanonicalInstant {
  return typeof value === "string" && CANONICAL.test(value)
}

export function toCanonicalInstant(value: unknown): CanonicalInstant {
  return value instanceof Date ? fromDate(value) : fromText(value)
}

function fromDate(date: Date): CanonicalInstant {
  if (Number.isNaN(date.getTime())) throw new InstantError("fecha inválida")
  const instant = `${date.toISOString().slice(0, -1)}000Z`
  if (!isCanonicalInstant(instant)) throw new InstantError("año fuera de 0000-9999")
  return instant
}

function fromText(value: unknown): CanonicalInstant {
  const parts = typeof value === "string" ? WITH_ZONE.exec(value) : null
  if (!parts) throw new InstantError("se exige un ISO con hora y desplazamiento (Z o ±hh:mm)")
  const [, written = "", fraction = "", sign, hours, minutes] = parts

  const time = new Date(`${written}Z`)
  // The platform reads the thirtieth of February as the first of March.
  if (Number.isNaN(time.getTime()) || !time.toISOString().startsWith(written)) {
    throw new InstantError("fecha u hora inexistente")
  }
  if (sign) {
    if (Number(hours) > 23 || Number(minutes) > 59) {
      throw new InstantError("desplazamiento inválido")
    }
    const offset = Number(hours) * 60 + Number(minutes)
    time.setTime(time.getTime() - (sign === "-" ? -offset : offset) * 60_000)
  }
  // Cut and not rounded: rounding could carry into the next second.
  return `${fromDate(time).slice(0, 19)}.${fraction.padEnd(6, "0").slice(0, 6)}Z`
}

/** False for a time that has the form, but no place in the calendar. */
export const isRealInstant = (instant: CanonicalInstant) => !Number.isNaN(Date.parse(instant))

export function parseCanonicalInstant(text: string): Date {
  if (!isCanonicalInstant(text)) throw new InstantError("instante almacenado no canónico")
  return new Date(`${text.slice(0, 23)}Z`)
}

export function nowInstant(): CanonicalInstant {
  return toCanonicalInstant(new Date())
}
