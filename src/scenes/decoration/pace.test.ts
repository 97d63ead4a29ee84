import { expect, it } from "vitest"
import { createPace } from "./pace"

function drawnAt(times: number[]): number[] {
  const mayDraw = createPace()
  return times.filter(mayDraw)
}

it("leaves the frames after a late one to the page, and then goes on", () => {
  expect(drawnAt([0, 16, 33, 93, 110, 126, 300, 333, 350])).toEqual([0, 16, 33, 333, 350])
})

it("draws every frame of a screen that has few of them", () => {
  expect(drawnAt([0, 33, 67, 100])).toEqual([0, 33, 67, 100])
})

it("still moves on a page that is always late, and soon after one that slept", () => {
  const always = Array.from({ length: 30 }, (_, frame) => 100 * frame)
  expect(drawnAt(always).length).toBeGreaterThan(4)
  expect(drawnAt([0, 60_000, 61_000])).toEqual([0, 61_000])
})
