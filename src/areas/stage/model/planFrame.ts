import type { Point2, RoomDecoration } from "@/places/layout"
import { DECORATION_SIZE, type PlanSize } from "./plan"
import { readTelemetryReference } from "./telemetryDecoration"

export interface Frame extends Point2, PlanSize {}

const MARGIN = 28
/** A lone device isn't drawn larger than this part of the plan allows. */
const SMALLEST: PlanSize = { width: 340, height: 220 }
/** Room for four digits and their unit. */
const VALUE: PlanSize = { width: 130, height: 44 }

/** The part of the plan where something stands: in a low frame the whole plan is too small to read. */
export function usedPartOfPlan(
  decorations: readonly RoomDecoration[],
  devices: readonly Point2[],
  deviceSize: number,
): Frame {
  const boxes = [
    ...devices.map(({ x, y }) => ({ x, y, width: deviceSize, height: deviceSize })),
    ...decorations.map(decorationBox),
  ]
  const left = Math.min(...boxes.map(({ x }) => x)) - MARGIN
  const top = Math.min(...boxes.map(({ y }) => y)) - MARGIN
  const right = Math.max(...boxes.map(({ x, width }) => x + width)) + MARGIN
  const bottom = Math.max(...boxes.map(({ y, height }) => y + height)) + MARGIN
  const width = Math.max(SMALLEST.width, right - left)
  const height = Math.max(SMALLEST.height, bottom - top)
  return { x: (left + right - width) / 2, y: (top + bottom - height) / 2, width, height }
}

/** The space that a decoration takes on the plan. */
export function decorationBox({ catalogItemId, x, y, scale, rotation }: RoomDecoration): Frame {
  if (readTelemetryReference(catalogItemId)) return { x, y, ...VALUE }
  const turned = (rotation * Math.PI) / 180
  const side = DECORATION_SIZE * scale * (Math.abs(Math.sin(turned)) + Math.abs(Math.cos(turned)))
  const shift = (DECORATION_SIZE - side) / 2
  return { x: x + shift, y: y + shift, width: side, height: side }
}
