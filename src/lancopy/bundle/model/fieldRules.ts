/*
 * Checks unknown values piece by piece and returns them typed, without altering them. A value that
 * breaks its rule ends in refuse, whose SnapshotError names the place, so callers can use a result
 * without testing it. readRows combines the member check with a caller's own reader for each row,
 * and refuseRepeats then works on the finished rows.
 */
import { SnapshotError } from "@/places/database"

const MAX_ROWS = 100_000
const MAX_TEXT = 100_000

/**
 * Returning never lets the compiler narrow a value after a guard, and lets the call stand as a
 * branch of an expression.
 */
export function refuse(detail: string): never {
  throw new SnapshotError("BAD_SNAPSHOT", detail)
}

/** Exactly these members: what a reader doesn't know, it would lose. */
export function readMembers<Name extends string>(
  value: unknown,
  place: string,
  names: readonly Name[],
): Record<Name, unknown> {
  if (typeof value !== "object" || value === null || Array.isArray(value)) {
    refuse(`${place} no es un objeto`)
  }
  const found = Object.keys(value)
  // Equal counts plus the presence of each name leave no room for an extra member. Inherited
  // members don't count.
  if (found.length !== names.length || !names.every((name) => Object.hasOwn(value, name))) {
    refuse(`${place} no tiene exactamente las claves del formato`)
  }
  return value as Record<Name, unknown>
}

/** Every row through `read`, which gets its members and the place of each for messages. */
export function readRows<Name extends string, Row>(
  value: unknown,
  list: string,
  names: readonly Name[],
  read: (row: Record<Name, unknown>, at: (name: Name) => string) => Row,
): Row[] {
  if (!Array.isArray(value) || value.length > MAX_ROWS) {
    refuse(`${list} no es una lista dentro del tope`)
  }
  // at("id") in the list "rooms" gives "rooms[].id"; the row's index isn't told.
  const at = (name: Name) => `${list}[].${name}`
  return value.map((row) => read(readMembers(row, `${list}[]`, names), at))
}

export function readText(value: unknown, place: string, { min = 1, max = MAX_TEXT } = {}): string {
  if (typeof value !== "string" || value.length < min || value.length > max) {
    refuse(`${place} no es un texto válido`)
  }
  return value
}

export function readOptionalText(value: unknown, place: string, max?: number): string | null {
  // Only null means absent: undefined and "" are refused. A max left undefined falls back to
  // MAX_TEXT.
  return value === null ? null : readText(value, place, { max })
}

export function readShortWord(value: unknown, place: string): string {
  const word = readText(value, place, { max: 40 })
  // Surrounding spaces are refused, not trimmed away.
  return word === word.trim() ? word : refuse(`${place} no está recortado`)
}

export function readInteger(value: unknown, place: string, least: number): number {
  return Number.isSafeInteger(value) && (value as number) >= least
    ? (value as number)
    : refuse(`${place} no es un entero >= ${least}`)
}

export function readFlag(value: unknown, place: string): 0 | 1 {
  // Booleans are refused too, as the comparison is strict.
  return value === 0 || value === 1 ? value : refuse(`${place} no es 0 ni 1`)
}

export function refuseRepeats<Row>(
  rows: readonly Row[],
  place: string,
  keyOf: (row: Row) => unknown,
): void {
  // Compared as JSON, since a Set would take two arrays with equal contents for different keys.
  if (new Set(rows.map((row) => JSON.stringify(keyOf(row)))).size < rows.length) {
    refuse(`${place} repetido`)
  }
}
