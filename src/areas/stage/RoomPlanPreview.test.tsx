import { render, screen } from "@testing-library/react"
import { expect, it } from "vitest"
import type { DeviceView } from "@/live/views"
import { createEmptyLayout } from "@/places/layout"
import { PlanViewsContext } from "./planViews"
import { RoomPlanPreview } from "./RoomPlanPreview"

it("shows what the service last heard, with the second temperature, before live values come", () => {
  const layout = createEmptyLayout()
  layout.decorations = ["co2_ppm", "temp_2_c"].map((metric, z) => ({
    id: metric,
    catalogItemId: `__telemetry__tent__${metric}`,
    x: 0,
    y: 0,
    z,
    scale: 1,
    rotation: 0,
  }))
  const view = { detected: true, values: { co2_ppm: 812, temp2_c: 17.6 } } as unknown as DeviceView
  render(
    <PlanViewsContext value={new Map([["tent", view]])}>
      <RoomPlanPreview layout={layout} devices={[]} />
    </PlanViewsContext>,
  )
  expect(screen.getByText("812")).toBeTruthy()
  expect(screen.getByText("18")).toBeTruthy()
})
