import type { ZodType } from "zod"

/**
 * The entries of a list from outside that can be read: one odd entry doesn't take the others away.
 * No list, or one of nothing else, fails, so that it never looks empty.
 */
export function recordsOf<Item>(schema: ZodType<Item>, list: unknown): Item[] {
  if (!Array.isArray(list)) throw new Error("The service gave no list")
  const records = list.flatMap((entry) => schema.safeParse(entry).data ?? [])
  if (records.length === 0 && list.length > 0) throw new Error("The list can't be read")
  return records
}
