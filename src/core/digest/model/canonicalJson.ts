/** One text for equal values, whatever the order of their members. Never refuses a value. */
export function canonicalJson(value: unknown): string {
  if (Array.isArray(value)) return `[${Array.from(value, canonicalJson).join(",")}]`
  if (typeof value !== "object" || value === null) return JSON.stringify(value) ?? "null"
  return writeObject(
    Object.entries(value).filter(([, member]) => member !== undefined),
    canonicalJson,
  )
}

/** For what others check by its digest: refuses whatever JSON can't hold. */
export function canonicalJsonStrict(value: unknown): string {
  if (Array.isArray(value)) return `[${Array.from(value, canonicalJsonStrict).join(",")}]`
  if (isPlainObject(value)) return writeObject(Object.entries(value), canonicalJsonStrict)
  const isWritable =
    value === null ||
    typeof value === "boolean" ||
    typeof value === "string" ||
    Number.isFinite(value)
  if (!isWritable) throw new Error("CANONICAL_INVALID")
  return JSON.stringify(value)
}

function isPlainObject(value: unknown): value is object {
  if (typeof value !== "object" || value === null) return false
  const prototype = Object.getPrototypeOf(value)
  return prototype === null || prototype === Object.prototype
}

function writeObject(members: [string, unknown][], write: (value: unknown) => string): string {
  const written = members
    .sort(([one], [other]) => (one < other ? -1 : 1))
    .map(([key, member]) => `${JSON.stringify(key)}:${write(member)}`)
  return `{${written.join(",")}}`
}
