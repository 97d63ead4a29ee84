/*
 * Run-time checks shared by the team repositories. They all fail through one function, so callers
 * meet a single kind of error, whose text names the column or the value at fault.
 */
import type { OrganizerItemKind } from "@/organizer/data/records"
import { OrganizerValidationError } from "@/organizer/data/scope"

const KINDS: readonly unknown[] = ["task", "event", "note"] satisfies OrganizerItemKind[]
const SHA_256 = /^[0-9a-f]{64}$/

/**
 * Returning never lets it stand as one branch of a conditional, as in checkKind, without widening
 * the result's type.
 */
export const refuse = (message: string): never => {
  throw new OrganizerValidationError(message)
}

export const checkKind = (kind: unknown): OrganizerItemKind =>
  KINDS.includes(kind) ? (kind as OrganizerItemKind) : refuse("tipo de elemento de Team inválido")

/** Each value under its column's name. */
export function checkIds(ids: Record<string, unknown>): void {
  for (const [column, id] of Object.entries(ids)) {
    if (typeof id !== "string" || id === "") refuse(`${column} ausente`)
  }
}

export function checkInteger(column: string, value: unknown, minimum: number): void {
  // isInteger is already false for text, NaN and fractions, so the comparison after it sees a real
  // number.
  if (!Number.isInteger(value) || (value as number) < minimum) {
    refuse(`${column} debe ser un entero >= ${minimum}`)
  }
}

export function checkHash(hash: unknown): void {
  if (typeof hash !== "string" || !SHA_256.test(hash)) refuse("huella SHA-256 inválida")
}

export function checkJson(column: string, value: unknown): void {
  const json = typeof value === "string" ? value : refuse(`${column} debe ser texto JSON`)
  try {
    JSON.parse(json)
  } catch {
    refuse(`${column} no es JSON válido`)
  }
}
