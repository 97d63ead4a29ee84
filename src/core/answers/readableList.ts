import { z } from "zod"

/** A list from outside, without the entries that nobody can read: each costs only itself. */
export const readableList = <Item>(schema: z.ZodType<Item>) =>
  z.array(z.unknown()).transform((list) =>
    list.flatMap((item): Item[] => {
      const { success, data } = schema.safeParse(item)
      return success ? [data] : []
    }),
  )
