import { expect, it } from "vitest"
import { computeTrendWindow, filterPointsToWindow } from "./trends"

it("asks for as many hours as are wanted, up to the last whole minute", () => {
  const now = Date.parse("2026-03-01T10:01:59Z")
  const window = computeTrendWindow(now, 3)
  const at = (time: string) => ({ time: Date.parse(`2026-03-01T${time}Z`) / 1000, value: 1 })
  const inside = [at("07:01:00"), at("10:01:00")]
  const points = [at("07:00:59"), ...inside, at("10:01:01")]
  expect(filterPointsToWindow(points, window)).toEqual(inside)
})
