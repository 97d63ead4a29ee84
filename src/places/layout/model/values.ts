import type { Point2, Point3 } from "./roomLayout"

export function isPlainObject(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value)
}

export function isFiniteNumber(value: unknown): value is number {
  return typeof value === "number" && Number.isFinite(value)
}

export function isNonBlank(value: unknown): value is string {
  return typeof value === "string" && value.trim() !== ""
}

export function readPoint2(value: unknown): Point2 | undefined {
  if (!isPlainObject(value)) return undefined
  const { x, y } = value
  return isFiniteNumber(x) && isFiniteNumber(y) ? { x, y } : undefined
}

export function readPoint3(value: unknown): Point3 | undefined {
  if (!isPlainObject(value)) return undefined
  const { x, y, z } = value
  return isFiniteNumber(x) && isFiniteNumber(y) && isFiniteNumber(z) ? { x, y, z } : undefined
}

/** The valid items of a list, the first of each id; nothing when the value is no list. */
export function readUniqueById<T extends { id: string }>(
  value: unknown,
  read: (item: unknown) => T | undefined,
): T[] | undefined {
  if (!Array.isArray(value)) return undefined
  const byId = new Map<string, T>()
  for (const raw of value) {
    const item = read(raw)
    if (item && !byId.has(item.id)) byId.set(item.id, item)
  }
  return [...byId.values()]
}
