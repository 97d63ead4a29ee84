import { expect, it } from "vitest"
import { toCapabilities, toCatalogDevices, toFlowSummaries } from "./answers"

it("leaves out records that can't be read, and keeps the others", () => {
  const flow = { id: "a", name: "Dose", enabled: true }
  expect(toFlowSummaries([null, flow, { id: 7, name: null }])).toEqual([
    flow,
    { id: "7", name: "", enabled: false },
  ])
  const gate = {
    id: "logic.gate",
    kind: "condition",
    port_types: { in: "BOOLEAN", out: "BOOLEAN" },
  }
  expect(toCapabilities([gate, { kind: "action" }])).toEqual([{ ...gate, json_schema: {} }])

  const sensor = { key: "co2", label: "CO₂", node_type: "input.sensor", enabled: false, min: 3 }
  const tent = { device_id: "t", name: "Tent", online: true, dashboard_id: "x" }
  expect(
    toCatalogDevices([
      { ...tent, entities: [null, sensor] },
      { device_id: "u", online: "yes" },
    ]),
  ).toEqual([
    { ...tent, entities: [sensor] },
    { device_id: "u", name: "", online: false, dashboard_id: null, entities: [] },
  ])
})

it("tells nothing from nothing readable", () => {
  expect(toFlowSummaries("")).toEqual([])
  expect(toFlowSummaries([])).toEqual([])
  expect(() => toFlowSummaries("<html>")).toThrow()
  expect(() => toFlowSummaries([null])).toThrow()
})
