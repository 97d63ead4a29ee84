/*
 * Turns plain values into SQL parameters through a table of codecs, one per field. encodeFields
 * builds all columns of a new row, buildUpdateSet the SET list of a partial update. Values that
 * text, boolean, integer or oneOf can't take end in refuse, which throws, so no statement is built
 * from them.
 */
import type { SqlValue } from "@/core/sqlite"
import { OrganizerValidationError, toCanonicalInstant } from "@/organizer/data/scope"

type Codec = (value: unknown) => SqlValue

/** The fields that may be written. Only their names ever become a part of a statement. */
export type Codecs = Readonly<Record<string, Codec>>

export type Columns = Record<string, SqlValue>

const refuse = (message: string): never => {
  throw new OrganizerValidationError(message)
}

export const text = (value: unknown): string =>
  typeof value === "string" ? value : refuse("se esperaba un texto")

export const optionalText: Codec = (value) => (value === null ? null : text(value))

export const boolean = (value: unknown): 0 | 1 =>
  typeof value === "boolean" ? (value ? 1 : 0) : refuse("se esperaba un booleano")

export const integer = (value: unknown): number =>
  Number.isInteger(value) ? (value as number) : refuse("se esperaba un entero")

export const optionalInteger: Codec = (value) => (value === null ? null : integer(value))

export const instant: Codec = toCanonicalInstant

export const oneOf = <Value extends string>(values: readonly Value[], value: unknown): Value =>
  values.includes(value as Value) ? (value as Value) : refuse("valor fuera de la lista admitida")

/** Takes the default of each field that the input leaves out; null is a value. */
export function encodeFields(codecs: Codecs, input: object, defaults: object): Columns {
  const given: Record<string, unknown> = { ...defaults }
  for (const [field, value] of Object.entries(input)) if (value !== undefined) given[field] = value
  // Walks the codecs, not the input: an input field without a codec is dropped, and a field with
  // neither input nor default reaches its codec as undefined, which text, boolean and integer
  // refuse.
  return Object.fromEntries(
    Object.entries(codecs).map(([field, encode]) => [field, encode(given[field])]),
  )
}

export function buildUpdateSet(
  codecs: Codecs,
  patch: object,
): { clause: string; params: SqlValue[] } | null {
  const changes = Object.entries(patch).filter(([, value]) => value !== undefined)
  // An empty SET list would be invalid SQL, so null tells the caller that there is nothing to run.
  if (changes.length === 0) return null
  const params = changes.map(([field, value]) => {
    // The field name goes into the clause as it is, so it must be an own key of the codecs; an
    // inherited name such as "constructor" is refused. With suitable codecs, { name: "a",
    // completed: true } gives "name = ?, completed = ?" and ["a", 1].
    const encode = Object.hasOwn(codecs, field) ? codecs[field] : undefined
    return encode ? encode(value) : refuse(`campo no editable: ${field}`)
  })
  return { clause: changes.map(([field]) => `${field} = ?`).join(", "), params }
}
