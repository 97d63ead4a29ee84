import { afterAll, beforeAll, expect, it } from "vitest"
import { rotateHue, withOpacity } from "./model/colors"
import { pointAtTime, runsIn } from "./model/points"
import { computeFamilyScales, niceTicks, scalesForView } from "./model/scales"
import { assignSeriesStyles } from "./model/seriesStyles"
import { spreadTagPositions } from "./model/tagPositions"
import { buildTimeTicks, formatCursorTime, formatTimeTick } from "./model/timeTicks"

const zone = process.env.TZ
beforeAll(() => {
  process.env.TZ = "Europe/Madrid"
})
afterAll(() => {
  process.env.TZ = zone
})

const line = (...times: (number | null)[]) =>
  times.map((t) => (t === null ? null : { t, v: t, lo: t, hi: t }))

it.each([
  [0, 10, 4, { lo: 0, hi: 10, ticks: [0, 2, 4, 6, 8, 10] }],
  [20.92, 23.08, 4, { lo: 20.5, hi: 23.5, ticks: [20.5, 21, 21.5, 22, 22.5, 23, 23.5] }],
  [0, 0, 4, { lo: 0, hi: 0.2, ticks: [0, 0.2] }],
])("gives the axis from %d to %d round steps", (low, high, count, expected) => {
  const scale = niceTicks(low, high, count)
  expect(scale.ticks).toEqual(expected.ticks)
  expect(scale.lo).toBeCloseTo(expected.lo)
  expect(scale.hi).toBeCloseTo(expected.hi)
})

it("gives no axis to a family without readings in the window, unless a line crosses it", () => {
  const lines = [{ family: "temp" as const, points: line(0, 100) }]
  const window = { start: 40, end: 60 }
  expect(computeFamilyScales(lines, window, 4).size).toBe(0)
  const scale = scalesForView(lines, window, 4).get("temp")
  expect(scale?.lo).toBeLessThanOrEqual(40)
  expect(scale?.hi).toBeGreaterThanOrEqual(60)
  const broken = [{ family: "temp" as const, points: line(0, null, 100) }]
  expect(scalesForView(broken, window, 4).size).toBe(0)
})

it("keeps to the clock's hours when the clock changes", () => {
  // On this day the hour from 2 to 3 is missing.
  const start = new Date(2026, 2, 29, 0, 0).getTime()
  const window = { start, end: start + 23 * 3_600_000 }
  const labels = buildTimeTicks(window, 5 * 62).map((tick) => formatTimeTick(tick, "en-GB"))
  expect(labels).toEqual(["Sun 29", "06:00", "12:00", "18:00", "Mon 30"])
})

it("keeps ticks of several days on their days while the window moves", () => {
  const day = (date: number) => new Date(2026, 2, date).getTime()
  const daysFrom = (start: number) =>
    buildTimeTicks({ start, end: start + 14 * 86_400_000 }, 7 * 62).map(({ t }) => t)
  const first = daysFrom(day(1))
  const next = daysFrom(day(2))
  expect(first.length).toBeGreaterThan(5)
  expect(next.slice(0, 5)).toEqual(first.filter((t) => t >= day(2)).slice(0, 5))
})

it("keeps the day apart from a month that is written as a number", () => {
  const t = new Date(2026, 11, 27).getTime()
  expect(formatTimeTick({ t, step: 7 * 86_400_000 }, "bg")).toBe("27.12")
  expect(formatCursorTime(t, { start: 0, end: t }, "bg")).toContain("27.12")
})

it("reads a value where the line has one, and as near as a finger hits", () => {
  const hours = (...at: (number | null)[]) => line(...at.map((hour) => hour && hour * 3_600_000))
  const window = { start: 0, end: 24 * 3_600_000 }
  const read = (points: ReturnType<typeof line>, now: number) =>
    [1.5, 1.9, 2.4, 3.2, 3.5, 7.8, 9.2, 12, 23].map((hour) => {
      const found = pointAtTime(points, hour * 3_600_000, { window, now: now * 3_600_000 })
      return found && found.t / 3_600_000
    })
  const silent = hours(2, 3, null, 8, 9)
  expect(read(silent, 24)).toEqual([null, 2, 2, 3, null, 8, 9, null, null])
  expect(read(silent, 9.5)).toEqual([null, 2, 2, 3, null, 8, 9, 9, 9])
  expect(pointAtTime(line(null), 5, { window, now: 5 })).toBeNull()
})

it("draws the unbroken pieces in a window and what leads into it", () => {
  const times = (start: number, end: number) =>
    runsIn(line(0, 10, 20, null, 40, 50), { start, end }).map((run) => run.map(({ t }) => t))
  expect(times(12, 45)).toEqual([
    [10, 20],
    [40, 50],
  ])
  expect(times(22, 38)).toEqual([])
  expect(times(12, 18)).toEqual([[10, 20]])
})

it.each([
  [[50, 52, 54], 0, 100, [50, 68, 86]],
  [[95, 96], 8, 92, [74, 92]],
  [[90, 10], 8, 92, [90, 10]],
])("spreads the tags %j between %d and %d", (wanted, top, bottom, expected) => {
  expect(spreadTagPositions(wanted, top, bottom)).toEqual(expected)
})

it("gives a sensor on other devices a related colour and its own dashes", () => {
  const series = ["a", "b", "c", "d"].map((device) => ({ device, sensor: "temp" as const }))
  const [first, second, third, fourth] = assignSeriesStyles(series, false)
  expect(first).toEqual({ color: "#c2411f", dash: [] })
  expect([second?.dash, third?.dash]).toEqual([
    [7, 5],
    [1.5, 4.5],
  ])
  expect(fourth).toEqual(first)
})

it.each([
  ["#ff0000", 120, "#00ff00"],
  ["#ff0000", -120, "#0000ff"],
  ["#808080", 90, "#808080"],
])("turns the hue of %s by %d degrees", (color, degrees, expected) => {
  expect(rotateHue(color, degrees)).toBe(expected)
})

it("replaces a colour's opacity", () => {
  expect(withOpacity("rgba(28,26,30,0.66)", 0.9)).toBe("rgba(28,26,30,0.9)")
  expect(withOpacity("tomato", 0.9)).toBe("tomato")
})
