import { format } from "date-fns"
import { afterEach, describe, expect, it, vi } from "vitest"
import type { TimelineItem } from "@/organizer/items/schedule"
import {
  type ClipInput,
  NO_TOUCH,
  nextClipTouch,
  resizedDuration,
  snapDraggedStart,
} from "./model/clipTouch"
import { drawnClips } from "./model/drawnClips"
import { pinchedZoom, surfaceDown, surfaceMove, tappedPoint } from "./model/surfaceTouch"
import { adjustTapPreview, placeTapPreview, previewStart } from "./model/tapPreview"

afterEach(() => vi.unstubAllEnvs())

const after = (...inputs: ClipInput[]) => inputs.reduce(nextClipTouch, NO_TOUCH)
const down = { type: "down", at: { x: 50, y: 100 }, aboveBottom: 40 } as const
const downOnEdge = { ...down, aboveBottom: 10 }
const mouseOnEdge = { ...downOnEdge, byMouse: true }
const held = { type: "held" } as const
const move = (y: number, x = 50) => ({ type: "move", at: { x, y } }) as const

describe("a finger on a clip", () => {
  it.each([
    ["rests, and picks it up", [down, move(107), held], { kind: "dragging", deltaPx: 0 }],
    ["takes it along", [down, held, move(160)], { kind: "dragging", deltaPx: 60 }],
    ["moves on at once, and scrolls", [down, move(109), held, move(160)], { kind: "idle" }],
    ["scrolls sideways", [down, move(101, 70), held], { kind: "idle" }],
    ["scrolls from its lower edge", [downOnEdge, move(160)], { kind: "idle" }],
    ["rests on its lower edge, and pulls it", [downOnEdge, held, move(80)], { kind: "resizing" }],
    ["is a mouse, and moves it at once", [{ ...down, byMouse: true }, move(120)], { deltaPx: 20 }],
    ["is a mouse, and clicks slowly", [{ ...down, byMouse: true }, held], { kind: "pressed" }],
    ["is a mouse, and pulls its edge at once", [mouseOnEdge, move(80)], { deltaPx: -20 }],
    ["is a mouse, and only clicks its edge", [mouseOnEdge, move(97)], { deltaPx: 0 }],
    ["lifts off", [down, held, move(160), { type: "end" }], { kind: "idle" }],
  ] as const)("%s", (_, inputs, touch) => {
    expect(after(...inputs)).toMatchObject(touch)
  })

  it("snaps to the clock, and never asks for a length that can't be stored", () => {
    const start = new Date("2026-03-10T10:02:00Z")
    expect(snapDraggedStart(start, 18, "day").toISOString()).toBe("2026-03-10T10:20:00.000Z")
    // Each zoom's own step, on the clock on the wall.
    expect(format(snapDraggedStart(start, 1, "month"), "mm")).toBe("00")
    expect(resizedDuration(0, 100, "hour")).toBe(85)
    expect(resizedDuration(30, -500, "day")).toBe(5)
    expect(resizedDuration(1440, 5000, "month")).toBe(10_080)
  })
})

it("keeps the time of day where a day is the smallest step, also over a clock change", () => {
  vi.stubEnv("TZ", "America/Los_Angeles")
  for (const month of [1, 9]) {
    const start = new Date(2026, month, 10, 10, 2)
    expect(snapDraggedStart(start, 30 * 7.2, "year")).toEqual(new Date(2026, month, 40, 10, 2))
    const preview = { laneIndex: 0, startMin: 30 * 1440, durationMin: 1440 }
    const midnight = new Date(2026, month, 10)
    expect(previewStart(preview, midnight, "year")).toEqual(new Date(2026, month, 40))
  }
})

describe("fingers beside the clips", () => {
  const lanes = { x: 50, y: -400 }
  const finger = { x: 150, y: 200 }
  const pair = (px: number) => [finger, { x: finger.x, y: finger.y + px }]

  it("tap where they stay, and not where they scroll", () => {
    const touch = surfaceMove(surfaceDown([finger], lanes), [{ x: 155, y: 210 }])
    expect(tappedPoint(touch, lanes)).toEqual({ x: 100, y: 600 })
    expect(tappedPoint(touch, { x: 50, y: -410 })).toBeNull()
    const wentAndCame = surfaceMove(surfaceMove(touch, [{ x: 150, y: 240 }]), [finger])
    expect(tappedPoint(wentAndCame, lanes)).toBeNull()
    expect(tappedPoint(surfaceDown([finger], lanes, true), lanes), "only stops it").toBeNull()
    expect(tappedPoint(surfaceMove(surfaceDown(pair(80), lanes), pair(81)), lanes)).toBeNull()
  })

  it("zoom a step each time they have come far enough apart or together", () => {
    const pinching = surfaceMove(surfaceDown(pair(100), lanes), pair(100))
    expect(pinchedZoom(pinching, pair(160), "day")).toBe("hour")
    expect(pinchedZoom(pinching, pair(140), "day")).toBeNull()
    expect(pinchedZoom(pinching, pair(60), "day")).toBe("week")
    expect(pinchedZoom(pinching, pair(160), "minute")).toBeNull()
    expect(pinchedZoom(pinching, pair(60), "year")).toBeNull()
  })
})

describe("the preview of a new item", () => {
  const lanes = { widthPx: 320, count: 4 }
  const minutes = 14 * 60 + 7

  it.each([
    ["hour", minutes, 60],
    ["day", 14 * 60 + 5, 30],
    ["week", 14 * 60, 240],
  ] as const)("stands at %s where the tap was", (zoom, startMin, durationMin) => {
    const pxPerMin = { hour: 4, day: 1, week: 0.16 }[zoom]
    const preview = placeTapPreview({ x: 319, y: 4 + minutes * pxPerMin }, lanes, zoom)
    expect(preview).toEqual({ laneIndex: 3, startMin, durationMin })
  })

  it("is moved and stretched within what can be stored", () => {
    const preview = { laneIndex: 0, startMin: 60, durationMin: 30 }
    expect(adjustTapPreview(preview, "body", -500, "day")).toMatchObject({ startMin: 0 })
    expect(adjustTapPreview(preview, "top", -20, "day")).toEqual({
      laneIndex: 0,
      startMin: 40,
      durationMin: 50,
    })
    expect(adjustTapPreview(preview, "top", 200, "day")).toMatchObject({
      startMin: 85,
      durationMin: 5,
    })
    expect(adjustTapPreview(preview, "bottom", 2000, "month").durationMin).toBe(10_080)
  })
})

describe("clips that cover each other", () => {
  const clipsOf = (count: number, px: number) => {
    const items = Array.from({ length: count }, (_, id) => ({ id: String(id) }) as TimelineItem)
    const topOf = ({ id }: TimelineItem) => Number(id) * px
    return drawnClips(items, { laneOf: () => 0, topOf, isKept: ({ id }) => id === "1" })
  }

  it("are all there while they are few", () => {
    expect(clipsOf(3, 0)).toHaveLength(3)
  })

  it("are left out of a crowd, but for the one in hand", () => {
    const drawn = clipsOf(200, 7)
    expect(drawn.length).toBeLessThan(110)
    expect(drawn.find(({ item }) => item.id === "1")).toMatchObject({ isTitleOnly: false })
    expect(drawn.filter(({ isTitleOnly }) => !isTitleOnly)).toHaveLength(2)
  })
})
