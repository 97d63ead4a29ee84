import { expect, it } from "vitest"
import { withDecimals } from "./decimals"

it.each([
  ["en", 24.26, 1, "24.3"],
  ["de", 24.26, 1, "24,3"],
  ["es", -1234.5, 2, "-1234,50"],
  ["bg", 800, 0, "800"],
])("writes a reading as %s does", (language, value, decimals, text) => {
  expect(withDecimals(value, decimals, language)).toBe(text)
})
