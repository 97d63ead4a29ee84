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

  const year = { rangeStart: new Date(2026, 0, 31), rangeEnd: new Date(2026, 3, 15) }
  expect(buildGutterTicks("month", year).major.map((tick) => tick.getMonth())).toEqual([0, 1, 2])
  expect(buildGutterTicks("day", { rangeStart: midnight, rangeEnd: midnight }).major).toEqual([])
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
