/*
 * Covers a width in range, one too small, one above 1440 × 0.9 = 1296, and a window of 340 px,
 * whose 306 px yields to the minimum of 320.
 */
import { expect, it } from "vitest"
import { clampDrawerWidth } from "./drawerWidth"

it.each([
  [500, 1440, 500],
  [100, 1440, 320],
  [1400, 1440, 1296],
  [330, 340, 320],
])("makes %i px in a window of %i px %i px wide", (wanted, window, width) => {
  expect(clampDrawerWidth(wanted, window)).toBe(width)
})
