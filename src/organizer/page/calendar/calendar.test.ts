import { expect, it } from "vitest"
import { computeFetchRange } from "./model/fetchRange"
import { monthGridDays, openingOf } from "./model/month"

const day = (month: number, date: number) => new Date(2026, month - 1, date, 12)
const localDay = (iso: string) => new Date(iso).toDateString()

it.each([
  ["the month when the arc is shorter", day(3, 15), 7, day(3, 15), "month", day(3, 1), day(3, 31)],
  ["the arc when it is longer", day(3, 15), 30, day(3, 15), "month", day(2, 13), day(4, 14)],
  ["a far month too", day(3, 15), 7, day(9, 2), "month", day(3, 8), day(9, 30)],
  ["a week that ends on its Sunday", day(3, 10), 1, day(3, 15), "week", day(3, 9), day(3, 15)],
] as const)("loads %s", (_, now, arcDays, currentDate, viewMode, first, last) => {
  const range = computeFetchRange({ now, arcDays, currentDate, viewMode })
  expect(localDay(range.start_date)).toBe(first.toDateString())
  expect(localDay(range.end_date)).toBe(last.toDateString())
  expect(new Date(Date.parse(range.end_date) + 1).getHours()).toBe(0)
})

it("begins each month with a Monday, also one whose first is a Sunday", () => {
  const days = monthGridDays(day(3, 15))
  expect(days[0]?.toDateString()).toBe(day(2, 23).toDateString())
  expect(days.at(-1)?.toDateString()).toBe(day(4, 5).toDateString())
})

it("opens a day at its first item, and an empty one at its midnight", () => {
  const at = (date: number, hour: number) => ({ start: new Date(2026, 2, date, hour) })
  const items = [at(4, 23), at(5, 20), at(5, 15), at(6, 1)]
  expect(openingOf(items, new Date(2026, 2, 5))).toEqual(new Date(2026, 2, 5, 15))
  expect(openingOf(items, new Date(2026, 2, 7))).toEqual(new Date(2026, 2, 7))
})
