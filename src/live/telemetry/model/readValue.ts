export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value)
}

export function toFiniteNumber(value: unknown): number | null {
  if (typeof value === "boolean") return value ? 1 : 0
  if (typeof value !== "number" && typeof value !== "string") return null
  const number = Number(value)
  return Number.isFinite(number) ? number : null
}

export function readFlag(value: unknown): boolean | null {
  if (typeof value === "boolean") return value
  if (value === "true") return true
  if (value === "false") return false
  if (typeof value === "number") return value > 0
  if (typeof value !== "string") return null
  const number = toFiniteNumber(value)
  return number === null ? null : number > 0
}

export function readBooleanField(
  record: Record<string, unknown>,
  key: string,
  alternativeKey: string,
): boolean | null {
  return readFlag(record[key]) ?? readFlag(record[alternativeKey])
}
