import { expect, it } from "vitest"
import {
  toCapabilities,
  toCatalogDevices,
  toFlowCheck,
  toFlowSummaries,
  toSavedFlow,
} from "./answers"

it("leaves out records that can't be read, and keeps the others", () => {
  const flow = { id: "a", name: "Dose", enabled: true, active_to: 5 }
  expect(toFlowSummaries([null, flow, { id: 7, name: null }])).toEqual([
    flow,
    { id: "7", name: "", enabled: false, active_to: null },
  ])
  const gate = {
    id: "logic.gate",
    kind: "condition",
    port_types: { in: "BOOLEAN", out: "BOOLEAN" },
  }
  expect(toCapabilities([gate, { kind: "action" }])).toEqual([{ ...gate, json_schema: {} }])
  const ranged = { type: "number", minimum: 1 }
  const properties = { level: { enum: ["", {}, "info"], maximum: "9" }, size: ranged, none: null }
  const schemaOf = (json_schema: unknown) =>
    toCapabilities([{ ...gate, json_schema }])[0]?.json_schema
  expect(schemaOf({ properties })).toEqual({
    properties: { level: { enum: ["info"] }, size: ranged, none: {} },
  })
  expect(schemaOf({ properties: [1] })).toEqual({})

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

it("opens a saved flow whole or not at all", () => {
  const node = { id: "a", capability_id: "logic.gate", settings: { subtype: "OR" } }
  const wire = { src_node: "a", src_port: "out", dst_node: "b", dst_port: "in" }
  const flow = { name: "Dose", nodes: [node], connections: [wire], enabled: true }
  expect(toSavedFlow({ ...flow, active_to: "soon" })).toMatchObject({ ...flow, active_to: null })
  expect(
    toSavedFlow({ ...flow, nodes: [{ ...node, settings: null }] })?.nodes[0]?.settings,
  ).toEqual({})
  expect(toSavedFlow(null)).toBeNull()
  for (const part of [
    { nodes: [node, null] },
    { nodes: null },
    { connections: [{ ...wire, dst_node: {} }] },
  ]) {
    expect(() => toSavedFlow({ ...flow, ...part })).toThrow()
  }
})

it.each([null, [], { valid: "true" }, { error: { code: 1 } }])(
  "takes %o for no approval",
  (answer) => {
    expect(toFlowCheck(answer)).toEqual({ valid: false })
  },
)
