import { expect, it } from "vitest"
import {
  type ChartChange,
  NO_GESTURE,
  nextGesture,
  type PointerInput,
  type Surface,
  wheelView,
} from "./model/gesture"

const HOUR = 3_600_000
/** A plot 100 px wide, from 40 to 140, over a day. */
const surface: Surface = {
  width: 186,
  window: { start: 0, end: 24 * HOUR },
  bounds: { start: 0, end: 24 * HOUR },
  minSpan: 2 * HOUR,
  isZoomed: false,
}
const zoomed: Surface = { ...surface, window: { start: 6 * HOUR, end: 18 * HOUR }, isZoomed: true }

type Press = [type: PointerInput["type"], id: number, x: number, at?: number]

function play(presses: Press[], on = surface, isMouse = false): (ChartChange | undefined)[] {
  let gesture = NO_GESTURE
  return presses.map(([type, id, x, at = 0]) => {
    const step = nextGesture(gesture, { type, id, x, at, isMouse }, on)
    gesture = step.gesture
    return step.change
  })
}

const cursor = (hour: number) => ({ kind: "cursor", at: hour * HOUR })
const view = (from: number, to: number) => ({
  kind: "view",
  view: { start: from * HOUR, end: to * HOUR },
})

it("reads the values under one finger, at the nearest end in the margins", () => {
  expect(
    play([
      ["down", 1, 90],
      ["move", 1, 115],
      ["move", 2, 90],
      ["down", 1, 5, 900],
    ]),
  ).toEqual([cursor(12), cursor(18), undefined, cursor(0)])
})

it.each([
  [279, { kind: "view", view: null }],
  [280, cursor(12)],
])("takes two taps %d ms apart for what they are", (at, expected) => {
  expect(
    play([
      ["down", 1, 90],
      ["up", 1, 90],
      ["down", 1, 90, at],
    ]).at(-1),
  ).toEqual(expected)
})

it("zooms around the fingers, always from the view at the pinch's start", () => {
  const pinch: Press[] = [
    ["down", 1, 80],
    ["down", 2, 100],
  ]
  expect(play([...pinch, ["move", 2, 120], ["move", 2, 100]])).toEqual([
    cursor(9.6),
    { kind: "cursor", at: null },
    // Twice as far apart: half of the day, and the middle has moved along.
    view(4.8, 16.8),
    { kind: "view", view: null },
  ])
  // However far the fingers go, two hours remain.
  const closest = play([...pinch, ["move", 1, -5000], ["move", 2, 5180]]).at(-1)
  expect(closest).toMatchObject({ kind: "view" })
  const found = (closest as { view: { start: number; end: number } }).view
  expect(found.end - found.start).toBeCloseTo(2 * HOUR)
})

it("moves a zoomed view with the mouse, within the range", () => {
  expect(
    play(
      [
        ["down", 1, 90],
        ["move", 1, 65],
        ["move", 1, -900],
      ],
      zoomed,
      true,
    ),
  ).toEqual([cursor(12), view(9, 21), view(12, 24)])
  expect(play([["move", 1, 90]], surface, true)).toEqual([cursor(12)])
})

it("leaves the wheel to the page where there is nothing to zoom", () => {
  const turn = (deltaY: number, on: Surface) =>
    wheelView({ x: 90, deltaX: 0, deltaY, isPinch: false }, on)
  expect(turn(100, surface)).toBeUndefined()
  expect(turn(1000, zoomed)).toBeNull()
  expect(turn(-100, { ...zoomed, window: { start: 0, end: 2 * HOUR } })).toBeUndefined()
  const closer = turn(-100, surface)!
  expect((closer.start + closer.end) / 2).toBeCloseTo(12 * HOUR)
  expect(closer.end - closer.start).toBeLessThan(24 * HOUR)
})
