import { expect, it } from "vitest"
import { formatFieldValue, type NumericBounds, rangeText, readEntry } from "./numericEntry"

const target = { min: 500, max: 5000, step: 10 }
const hysteresis = { min: -500, max: -50, step: 10 }
const rounding = { normalizeOnBlur: true }

it.each<[string, NumericBounds, number | undefined]>([
  ["900", target, 900],
  [" 500 ", target, 500],
  ["905", target, undefined],
  ["5010", target, undefined],
  ["abc", target, undefined],
  ["Infinity", target, undefined],
  ["120", hysteresis, -120],
  ["-120", hysteresis, undefined],
  ["20", hysteresis, undefined],
  ["20", { ...hysteresis, ...rounding }, -50],
  ["123", { ...hysteresis, ...rounding }, -120],
  ["15", { min: -50, max: 0, step: 1, ...rounding }, -15],
  ["0", { min: -50, max: 0, step: 1, ...rounding }, 0],
  ["73", { min: 0, max: 100, step: 5, ...rounding }, 75],
  ["12.4", { min: 0, max: 20, step: 1, ...rounding }, 12],
  ["99", { min: 0, max: 20, step: 1, ...rounding }, 20],
  ["14.3", { min: 10, max: 40, step: 0.1 }, 14.3],
  ["14,3", { min: 10, max: 40, step: 0.1 }, 14.3],
  ["١٤٫٣", { min: 10, max: 40, step: 0.1 }, 14.3],
  ["９００", target, 900],
  ["0.255", { min: -0.5, max: 0.5, step: 0.01 }, undefined],
  ["-0.25", { min: -0.5, max: 0.5, step: 0.01 }, -0.25],
])("%s within %o is %s", (text, bounds, expected) => {
  expect(readEntry(text, bounds)).toBe(expected)
})

it("shows the magnitude where the sign is fixed", () => {
  expect(formatFieldValue(-50, hysteresis)).toBe("50")
  expect(formatFieldValue(-0.2, { min: -0.5, max: 0.5 })).toBe("-0.2")
  expect(formatFieldValue(undefined, target)).toBe("")
})

it.each<[string, NumericBounds]>([
  ["0 – 100", { min: 0, max: 100, step: 1 }],
  ["10, 10.5 … 40", { min: 10, max: 40, step: 0.5 }],
  ["50, 60 … 500", hysteresis],
  ["0 – 50", { min: -50, max: 0, step: 1 }],
])("says %s for %o", (text, bounds) => {
  expect(rangeText(bounds)).toBe(text)
})
