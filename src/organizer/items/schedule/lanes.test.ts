import { expect, it } from "vitest"
import { assignTimelineLanes } from "."

const item = (id: string, hour: number, durationMin: number, columnIndex?: number) => ({
  id,
  start: new Date(2026, 2, 10, hour),
  durationMin,
  columnIndex,
})
const lanesOf = (...items: ReturnType<typeof item>[]) =>
  Object.fromEntries([...assignTimelineLanes(items)].map(([id, lane]) => [id, lane.laneIndex]))

it("puts items without a column side by side only while they overlap", () => {
  expect(lanesOf(item("a", 9, 60), item("b", 10, 30))).toEqual({ a: 0, b: 0 })
  const overlapping = [item("b", 10, 30), item("a", 9, 90), item("c", 9, 0)]
  expect(lanesOf(...overlapping)).toEqual({ a: 0, b: 1, c: 1 })
})

it("keeps items in their own columns and counts the lanes for all", () => {
  const lanes = assignTimelineLanes([item("a", 9, 60, 5), item("b", 9, 60, 0), item("c", 9, 60)])
  expect(lanes.get("a")).toEqual({ laneIndex: 5, totalLanes: 6 })
  expect(lanes.get("c")).toEqual({ laneIndex: 0, totalLanes: 6 })
})

it("shows what begins at the same time in the same column side by side", () => {
  const [a, b, c] = [item("a", 9, 30, 0), item("b", 9, 30, 0), item("c", 9, 30, 1)]
  expect(lanesOf(a, b, c, item("d", 10, 30, 0))).toEqual({ a: 0, b: 2, c: 1, d: 0 })
  expect(lanesOf(c, b, a)).toEqual({ a: 0, b: 2, c: 1 })
})
