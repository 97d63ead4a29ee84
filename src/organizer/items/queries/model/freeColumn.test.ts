import { expect, test } from "vitest"
import { freeColumn } from "./freeColumn"

const at = (time: string, column_index = 0, duration_min: number | null = 60) => ({
  start: `2026-05-04T${time}:00.000000Z`,
  duration_min,
  column_index,
})

test.each([
  ["nothing else", [], 0],
  ["one that ended before", [at("08:00")], 0],
  ["one that starts afterwards", [at("10:00")], 0],
  ["one at the same time", [at("09:30")], 1],
  ["a short one just before, whose clip reaches down", [at("08:45", 0, null)], 1],
  ["a gap between two", [at("09:00", 0), at("09:00", 2)], 1],
  ["every column taken", Array.from({ length: 50 }, (_, column) => at("09:00", column)), 0],
])("a new item at nine beside %s", (_, others, column) => {
  expect(freeColumn(at("09:00"), others)).toBe(column)
})
