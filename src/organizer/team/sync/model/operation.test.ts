import { expect, it } from "vitest"
import { retryDelay } from "./operation"

it.each([
  [1, 0.5, 2000],
  [2, 0.5, 4000],
  [3, 0.5, 8000],
  [3, 0, 6400],
  [3, 1, 9600],
  [40, 0.5, 900_000],
])("waits longer after each failure: attempt %i", (attempts, random, delay) => {
  expect(retryDelay(attempts, random)).toBe(delay)
})
