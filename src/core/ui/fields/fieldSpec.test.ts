import { expect, it } from "vitest"
import { buildFieldSpecSchema, fieldSpecDefaults, fieldSpecKeys } from "./fieldSpec"

const specs = {
  co2_setpoint: { type: "number", min: 500, max: 5000, step: 10, default: 800 },
  co2_mode_enabled: { type: "boolean", default: false },
  action: { type: "select", options: ["heat", "cool"], default: "heat" },
} as const

it.each([
  ["co2_setpoint", 500, true],
  ["co2_setpoint", 5000, true],
  ["co2_setpoint", 805, true],
  ["co2_setpoint", 499, false],
  ["co2_setpoint", 5001, false],
  ["co2_mode_enabled", "true", false],
  ["action", "cool", true],
  ["action", "freeze", false],
])("checks %s with the value %s", (key, value, valid) => {
  const schema = buildFieldSpecSchema(specs)
  expect(schema.safeParse({ ...fieldSpecDefaults(specs), [key]: value }).success).toBe(valid)
  expect(schema.partial().safeParse({ [key]: value }).success).toBe(valid)
})

it("keeps the order of declaration", () => {
  expect(fieldSpecKeys(specs)).toEqual(["co2_setpoint", "co2_mode_enabled", "action"])
  expect(Object.entries(fieldSpecDefaults(specs))).toEqual([
    ["co2_setpoint", 800],
    ["co2_mode_enabled", false],
    ["action", "heat"],
  ])
})
