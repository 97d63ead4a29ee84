import { z } from "zod"

/** A list from outside, without the entries that nobody can read: each costs only itself. */
export const readableList = <Item>(schema: z.ZodType<Item>) =>
  z.array(z.unknown()).transform((list) =>
    list.flatMap((item): Item[] => {
      const { success, data } = schema.safeParse(item)
      return success ? [data] : []
    }),
  )

/** The same for a whole answer. One of which nothing can be read fails: it must never look empty. */
export function readableRecords<Item>(schema: z.ZodType<Item>, answer: unknown): Item[] {
  const records = readableList(schema).parse(answer)
  if (records.length === 0 && Array.isArray(answer) && answer.length > 0) {
    throw new Error("The list can't be read")
  }
  return records
}
