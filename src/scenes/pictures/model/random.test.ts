/*
 * Pins the text hash and the generator to exact values, so that a change in either, which would
 * alter seeded pictures, shows up.
 */
import { expect, it } from "vitest"
import { createSceneRandom, sceneSeedHash } from "./random"

it("gives a text the same numbers every time, exactly", () => {
  expect(sceneSeedHash("")).toBe(0)
  expect(sceneSeedHash("overview")).toBe(530115961)
  // The largest hash, 2 ** 32 - 1, plus the 777 that clouds add.
  const random = createSceneRandom(2 ** 32 + 776)
  // A product beyond 32 bits that was cut would start elsewhere.
  const first = Number((BigInt(2 ** 32 + 776) * 16807n) % 2147483647n)
  expect(random()).toBe((first - 1) / 2147483646)
  expect(random()).toBe((Number((BigInt(first) * 16807n) % 2147483647n) - 1) / 2147483646)
})
