import { expect, it } from "vitest"
import { fanPartialSchema, lightPartialSchema } from "@/controller/fields"
import { pairMessage } from "./pairMessage"

it.each([
  [fanPartialSchema, { exh_min_day: 95, exh_max_day: 60 }, "“Min Day” must be below “Max Day”"],
  [
    lightPartialSchema,
    { restart_high: 30, restart_low: 26 },
    "“Restart” must be below “Overheat Stop”",
  ],
  [fanPartialSchema, { fan_temp_day: 99 }, undefined],
])("says in the screen's words what is in the wrong order", (schema, values, text) => {
  expect(pairMessage(schema.safeParse(values).error!)).toBe(text)
})
