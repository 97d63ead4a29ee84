import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { type DeviceView, usePersistedTelemetryStore } from "@/live/views"
import { createEmptyLayout } from "@/places/layout"
import { telemetryNodeColor } from "./model/telemetryDecoration"
import { PlanViewsContext } from "./planViews"
import { RoomPlanPreview } from "./RoomPlanPreview"

afterEach(cleanup)

const tent = { id: "tent", device_id: "m1", name: "Tent", status: "online" } as DeviceRecord
const RED = telemetryNodeColor("red")
const MINUTE = 60_000

function show(metrics: string[], devices: DeviceRecord[], views: [string, DeviceView][] = []) {
  const layout = createEmptyLayout()
  layout.decorations = metrics.map((metric, z) => ({
    id: metric,
    catalogItemId: `__telemetry__tent__${metric}`,
    x: 0,
    y: 0,
    z,
    scale: 1,
    rotation: 0,
  }))
  render(
    <PlanViewsContext value={new Map(views)}>
      <RoomPlanPreview layout={layout} devices={devices} />
    </PlanViewsContext>,
  )
}

it("shows what the service last heard, with the second temperature, before live values come", () => {
  const values = { co2_ppm: 812, temp2_c: 17.6 }
  const view = { detected: true, sensorsFresh: true, values } as unknown as DeviceView
  show(["co2_ppm", "temp_2_c"], [tent], [["tent", view]])
  expect(screen.getByText("812").getAttribute("fill")).not.toBe(RED)
  expect(screen.getByText("18")).toBeTruthy()
})

it.each([
  { name: "of now as it is", age: 0, devices: [tent], text: "812", isRed: false },
  { name: "of minutes ago in red", age: 5 * MINUTE, devices: [tent], text: "812", isRed: true },
  { name: "from the future in red", age: -5 * MINUTE, devices: [tent], text: "812", isRed: true },
  {
    name: "of yesterday not at all",
    age: 25 * 60 * MINUTE,
    devices: [tent],
    text: "—",
    isRed: true,
  },
  { name: "of a device that left not at all", age: 0, devices: [], text: "—", isRed: false },
])("shows a stored reading $name", ({ age, devices, text, isRed }) => {
  usePersistedTelemetryStore
    .getState()
    .writeMany([{ viewKey: "tent", field: "co2_ppm", value: 812, ts: Date.now() - age }])
  show(["co2_ppm"], devices)
  expect(screen.getByText(text).getAttribute("fill") === RED).toBe(isRed)
})
