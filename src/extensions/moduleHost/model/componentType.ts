/**
 * Tells whether a value can serve as the type of a React element. Strings and functions pass,
 * objects are judged by their `$$typeof` mark, and anything else must be one of React's own
 * element symbols.
 */
const named = (names: string[]) =>
  new Set<unknown>(names.map((name) => Symbol.for(`react.${name}`)))

const ELEMENT_KINDS = named([
  "fragment",
  "profiler",
  "strict_mode",
  "suspense",
  "suspense_list",
  "activity",
])
const WRAPPED_KINDS = named([
  "context",
  "provider",
  "consumer",
  "forward_ref",
  "memo",
  "lazy",
  "client.reference",
])

/** Whether React can render an element of this type. */
export function isRenderableComponentType(value: unknown): boolean {
  if (typeof value === "string" || typeof value === "function") return true
  if (typeof value === "object" && value !== null) {
    // What memo() returns, for example, is an object marked with `Symbol.for("react.memo")`.
    return WRAPPED_KINDS.has((value as { $$typeof?: unknown }).$$typeof)
  }
  return ELEMENT_KINDS.has(value)
}
