/** An object without inherited members: a device's id may be "constructor" or "__proto__". */
export function dictionary<Value>(
  entries: Readonly<Record<string, Value>> = {},
): Record<string, Value> {
  return Object.assign(Object.create(null), entries)
}
