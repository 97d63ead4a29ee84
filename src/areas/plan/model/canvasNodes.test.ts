import { expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { normalizeRoomLayout } from "@/places/layout"
import { buildCanvasNodes, type CanvasNode, type PlanArea, replaceNodes } from "./canvasNodes"

const device = {
  id: "uuid",
  device_id: "mqtt",
  name: "Tent",
  status: "online",
  dashboard_id: null,
  device_type: "",
  driver_type: "",
} as DeviceRecord

const area: PlanArea = {
  roomId: "1",
  name: "North",
  backgroundImage: null,
  devices: [device],
  emptyMessage: "",
  size: { width: 1200, height: 750 },
  deviceSize: 80,
  locks: { ico: false, dev: true },
  labelOf: (key) => key,
}

const at = { x: 8, y: 8 }
const layout = normalizeRoomLayout({
  version: 2,
  devices: { mqtt: at, "moved-elsewhere": at },
  decorations: [
    { id: "old", catalogItemId: "sprout", ...at },
    { id: "unknown", catalogItemId: "plants/none", ...at },
    { id: "by-mqtt", catalogItemId: "__telemetry__mqtt__temp_1_c", ...at },
    { id: "gone", catalogItemId: "__telemetry__lost__co2_ppm", ...at },
  ],
})

it("draws what it knows and leaves out the rest", () => {
  const nodes = buildCanvasNodes(area, layout, ["old"], () => {})
  expect(nodes.map(({ id, zIndex, draggable }) => [id, zIndex, draggable])).toEqual([
    ["room-1", 0, false],
    ["old", 10, true],
    ["by-mqtt", 12, true],
    ["gone", 13, true],
    ["mqtt", 40, false],
  ])
  expect(nodes[1]).toMatchObject({ selected: true, data: { icon: "plants/sansevieria" } })
  expect(nodes[2]?.data).toMatchObject({ deviceId: "uuid", deviceName: "Tent" })
  expect(nodes[3]?.data).toMatchObject({ deviceId: "lost", deviceName: "lost" })
})

it("leaves a thing under the finger that drags it when the plan is drawn anew", () => {
  const built = buildCanvasNodes(area, layout, [], () => {})
  const dragged = { x: 400, y: 400 }
  const shown = built.map((node) =>
    node.id === "old" ? ({ ...node, position: dragged, dragging: true } as CanvasNode) : node,
  )
  const places = replaceNodes(shown, built).map(({ position }) => position)
  expect(places).toEqual([{ x: 0, y: 0 }, dragged, at, at, at])
})
