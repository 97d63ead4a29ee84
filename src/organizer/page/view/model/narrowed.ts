import type { Read } from "@/core/reads"

/** The same answer about fewer items. */
export function narrowed<Item>(read: Read<Item[]>, keep: (item: Item) => boolean): Read<Item[]> {
  if (read.kind !== "known") return read
  const data = read.data.filter(keep)
  return data.length > 0 ? { ...read, data } : { kind: "none" }
}
