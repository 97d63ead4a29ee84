/*
 * Checks how often `keepDrawing` draws, on a clock made of two parts: fake timers, and `work`,
 * which moves `performance.now` forward without firing a timer. That lets a test make drawing slow
 * or a frame late.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { type Drawing, keepDrawing } from "./pace"

/** Work that keeps the page busy: time passes and nothing else happens. */
let work = 0
const drawings: Drawing[] = []

beforeEach(() => {
  vi.useFakeTimers()
  work = 0
  vi.spyOn(performance, "now").mockImplementation(() => Date.now() + work)
})
afterEach(() => {
  // Empties the list while stopping, so no drawing is carried into the next test.
  for (const drawing of drawings.splice(0)) drawing.stop()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

function start({ takes, staysFor = 0 }: { takes: number; staysFor?: number | null }) {
  const draw = vi.fn(() => {
    work += takes
    return staysFor
  })
  const drawing = keepDrawing(draw)
  drawings.push(drawing)
  drawing.drawNow()
  return { draw, drawing }
}

// A picture that takes 20 ms may use a third of the time, so one is due every 60 ms, about 16 a
// second. At 50 ms the pause is capped at 100 ms, which gives about 10.
it.each([
  { what: "a quick picture in every frame", takes: 1, least: 55, most: 63 },
  { what: "a slow one less often, and still moving", takes: 20, least: 14, most: 18 },
  { what: "a very slow one", takes: 50, least: 9, most: 11 },
  { what: "one that changes rarely, when it does", takes: 4, staysFor: 50, least: 19, most: 21 },
  { what: "a still one once", takes: 4, staysFor: null, least: 1, most: 1 },
])("draws $what", ({ least, most, ...picture }) => {
  const end = performance.now() + 1000
  const { draw } = start(picture)
  while (performance.now() < end) vi.advanceTimersByTime(1)
  expect(draw.mock.calls.length).toBeGreaterThanOrEqual(least)
  expect(draw.mock.calls.length).toBeLessThanOrEqual(most)
})

it("leaves the frames after a late one to the page, unless it is told to draw", () => {
  const { draw, drawing } = start({ takes: 1 })
  vi.advanceTimersByTime(20)
  draw.mockClear()
  // A frame at least 60 ms late earns a rest of at least 240 ms, longer than the 200 ms that
  // follow.
  work += 60
  vi.advanceTimersByTime(200)
  expect(draw).not.toHaveBeenCalled()
  drawing.drawNow()
  vi.advanceTimersByTime(20)
  expect(draw).toHaveBeenCalled()
})

it("moves now and then on a page that is always late", () => {
  const { draw } = start({ takes: 1 })
  for (let frame = 0; frame < 300; frame++) {
    work += 100
    vi.advanceTimersByTime(16)
  }
  expect(draw.mock.calls.length).toBeGreaterThan(4)
})
