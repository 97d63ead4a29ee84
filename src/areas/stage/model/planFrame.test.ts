import { expect, it } from "vitest"
import type { RoomDecoration } from "@/places/layout"
import { usedPartOfPlan } from "./planFrame"

const plant = (x: number, y: number, change: Partial<RoomDecoration> = {}): RoomDecoration => ({
  id: `${x}`,
  catalogItemId: "plants/tomates-cherry",
  x,
  y,
  z: 0,
  scale: 1,
  rotation: 0,
  ...change,
})

it("holds everything on the plan, large and turned things too", () => {
  const frame = usedPartOfPlan(
    [plant(100, 100, { scale: 3, rotation: 45 }), plant(900, 600)],
    [{ x: 500, y: 20 }],
    80,
  )
  expect(frame.x).toBeLessThan(0)
  expect(frame.y).toBeLessThan(0)
  expect(frame.x + frame.width).toBeGreaterThan(964)
  expect(frame.y + frame.height).toBeGreaterThan(664)
})

it("keeps some floor around a lone device", () => {
  const frame = usedPartOfPlan([], [{ x: 500, y: 300 }], 80)
  expect(frame).toEqual({ x: 370, y: 230, width: 340, height: 220 })
})
