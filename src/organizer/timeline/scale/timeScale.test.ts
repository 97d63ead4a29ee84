import { expect, it } from "vitest"
import { buildGutterTicks, dayDividers, gridLines, shortMonthIn, visibleRangeForZoom } from "."

const midnight = new Date(2026, 2, 10)
const at = (hour: number, minute = 0, day = 10) => new Date(2026, 2, day, hour, minute)

it.each([
  ["minute", 90, 0, 1],
  ["hour", 90, -7, 7],
  ["day", 90, -30, 30],
  ["day", 7, -7, 7],
  ["week", 365, -365, 365],
] as const)("shows at %s and an arc of %i days what is near", (zoom, arcDays, from, to) => {
  const { rangeStart, rangeEnd } = visibleRangeForZoom(midnight, zoom, arcDays)
  const days = (date: Date) => (date.getTime() - midnight.getTime()) / 86_400_000
  expect([days(rangeStart), days(rangeEnd)]).toEqual([from, to])
})

it("names each instant once, by its day, week, month or year before its hour", () => {
  const day = { rangeStart: midnight, rangeEnd: at(0, 0, 11) }
  for (const zoom of ["hour", "day"] as const) {
    const { major, minor } = buildGutterTicks(zoom, day)
    expect(major).toEqual([midnight, at(0, 0, 11)])
    expect(minor).toHaveLength(23)
    expect(minor[0]).toEqual(at(1))
  }
  const { major: fives } = buildGutterTicks("minute", { rangeStart: at(9, 1), rangeEnd: at(9, 12) })
  expect(fives).toEqual([at(9, 5), at(9, 10)])

  expect(buildGutterTicks("day", { rangeStart: midnight, rangeEnd: midnight }).major).toEqual([])
})

it.each([
  ["week", ["1-14", "1-19", "1-26"], "1-15"],
  ["month", ["1-14", "2-1", "3-1"], "1-15"],
  ["year", ["1-14"], "2-1"],
] as const)("begins at %s a stretch where the calendar does", (zoom, names, firstMinor) => {
  const range = { rangeStart: new Date(2026, 0, 14), rangeEnd: new Date(2026, 11, 20) }
  const { major, minor } = buildGutterTicks(zoom, range)
  const written = (tick: Date) => `${tick.getMonth() + 1}-${tick.getDate()}`
  expect(major.slice(0, 3).map(written)).toEqual(names)
  expect(written(minor[0]!)).toBe(firstMinor)
})

it("reaches as far as the month of a day that was picked", () => {
  const usual = visibleRangeForZoom(midnight, "day", 90)
  const rangeTo = (picked: Date) => visibleRangeForZoom(midnight, "day", 90, picked)
  expect(rangeTo(at(0, 0, 12))).toEqual(usual)
  expect(rangeTo(new Date(2026, 8, 26))).toEqual({ ...usual, rangeEnd: new Date(2026, 9, 1) })
  expect(rangeTo(new Date(2025, 8, 26))).toEqual({ ...usual, rangeStart: new Date(2025, 8, 1) })
})

it("divides days at midnight only where days can be told apart", () => {
  const range = { rangeStart: at(12), rangeEnd: at(0, 0, 12) }
  expect(dayDividers("day", range)).toEqual([at(0, 0, 11), at(0, 0, 12)])
  expect(dayDividers("week", range)).toEqual([])
  expect(gridLines("hour", { rangeStart: at(9), rangeEnd: at(9, 30) })).toHaveLength(3)
})

it("shortens a month to letters, also where the platform gives its number", () => {
  const november = new Date(2026, 10, 3)
  expect(["en", "bg"].map((language) => shortMonthIn(language)(november))).toEqual(["Nov", "ное"])
})
