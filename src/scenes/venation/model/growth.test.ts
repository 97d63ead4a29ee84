/*
 * Checks the growth in each phase of the cycle and its repetition: 490 s matches 70 s, one cycle
 * of 420 earlier.
 */
import { expect, it } from "vitest"
import { venationCycleProgress } from "./growth"

it.each([
  [0, 0],
  [14, 0.0663],
  [70, 0.4485],
  [140, 1],
  [260, 1],
  [290, 0.9412],
  [320, 0.4485],
  [379, 0.0009],
  [400, 0],
  [490, 0.4485],
])("after %i s the leaf has grown to %f", (seconds, growth) => {
  expect(venationCycleProgress(seconds)).toBeCloseTo(growth, 4)
})
