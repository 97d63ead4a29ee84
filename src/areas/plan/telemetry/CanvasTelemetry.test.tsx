import { cleanup, render, screen } from "@testing-library/react"
import type { ComponentProps } from "react"
import { afterEach, expect, it } from "vitest"
import { TelemetryNode } from "../nodes/TelemetryNode"
import { CanvasTelemetryContext } from "./CanvasTelemetry"

afterEach(cleanup)

const MINUTE = 60_000

it.each([
  { name: "rounds", value: 21.5, text: "22", isDim: false },
  { name: "shows a switch as a number", value: true, text: "1", isDim: false },
  { name: "marks an old reading", value: 21, age: 1.1 * MINUTE, text: "21", isDim: true },
  {
    name: "drops a reading of yesterday",
    value: 21,
    age: 25 * 60 * MINUTE,
    text: "—",
    isDim: true,
  },
  { name: "marks all when offline", value: 21, isOffline: true, text: "21", isDim: true },
  { name: "waits for the first reading", value: undefined, text: "—", isDim: false },
])("a live value $name", ({ value, text, isDim, age = 0, isOffline = false }) => {
  const telemetry = {
    map: { tent: { temp2_c: value } },
    isOnlineStable: !isOffline,
    lastTsByDevice: { tent: Date.now() - age },
    now: Date.now(),
  }
  const node = {
    data: { deviceId: "tent", metricKey: "temp_2_c", deviceName: "Tent" },
  } as ComponentProps<typeof TelemetryNode>
  render(
    <CanvasTelemetryContext.Provider value={telemetry}>
      <TelemetryNode {...node} />
    </CanvasTelemetryContext.Provider>,
  )
  const shown = screen.getByTestId("telemetry-node-tent-temp_2_c")
  expect(shown.textContent).toBe(text)
  expect(shown.hasAttribute("title")).toBe(isDim)
})
