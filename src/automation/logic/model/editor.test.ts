import { expect, it } from "vitest"
import { capabilityToNode, type LogicCatalogEntity, type LogicNode } from "@/automation/flows"
import { activeWindow, requestedWindow } from "./activeWindow"
import { nextNodeNumber, placeNode } from "./newNode"
import { nameNodes } from "./nodeNames"

const HOUR = 3_600_000
const asked = (query: string) => requestedWindow(new URLSearchParams(query))

it.each([
  ["a new flow", "", undefined, [1000, 1000 + HOUR]],
  ["a given start", "from=5", undefined, [5, 1000 + HOUR]],
  ["a start that is no number", "from=x", undefined, [null, 1000 + HOUR]],
  ["an opened flow that still runs", "", [10, 2000], [10, 2000]],
  ["an opened flow without an end", "", [10, null], [10, null]],
  ["an opened flow that has ended", "", [10, 999], [1000, 1000 + HOUR]],
])("chooses when %s runs", (_, query, opened, expected) => {
  const stored = opened && { active_from: opened[0]!, active_to: opened[1]! }
  const { active_from, active_to } = activeWindow(asked(query), stored, 1000)
  expect([active_from, active_to]).toEqual(expected)
})

it("gives a node a number that is free", () => {
  const ids = ["logic_node_0", "x_7", "foreign"].map((id) => ({ id }))
  expect(nextNodeNumber(ids)).toBe(8)
  expect(nextNodeNumber([{ id: "foreign" }])).toBe(0)
})

it("places new nodes three in a row, and none over another", () => {
  const draft = (ports: string[]) => {
    const port_types = Object.fromEntries(ports.map((port) => [port, "FLOAT" as const]))
    return capabilityToNode({ id: "a", kind: "", port_types, json_schema: {} })
  }
  const place = (drafts: string[][]) => {
    const nodes: LogicNode[] = []
    for (const ports of drafts) nodes.push(placeNode(draft(ports), nodes.length, nodes))
    return nodes.map(({ position: { x, y } }) => [x, y])
  }

  const rows = [
    [60, 90],
    [210, 90],
    [360, 90],
    [60, 220],
  ]
  expect(place([[], [], [], []])).toEqual(rows)
  expect(place([[], ["a", "b", "c"], []])).toEqual([rows[0], rows[1], rows[3]])
})

it("gives the nodes of a saved flow their names back", () => {
  const node = (id: string, capability_id: string, settings: object): LogicNode => {
    const draft = capabilityToNode(
      { id: capability_id, kind: "", port_types: {}, json_schema: {} },
      id,
    )
    return { ...placeNode(draft, 0, []), id, data: { ...draft.data, settings: { ...settings } } }
  }
  const own = { key: "pump", label: "Pump", node_type: "output.relay", enabled: true }
  const fan = { key: "fan", label: "Fan", node_type: "setpoint", valueType: "bool", enabled: true }
  const entities = [own, fan as LogicCatalogEntity]
  const tent = { device_id: "d1", name: "Tent", online: true, dashboard_id: null, entities }
  const named = nameNodes(
    [
      node("n_0", "device.relay.set", { device_id: "d1", entity_key: "pump" }),
      node("n_1", "logic.thermostat", { subtype: "cooler" }),
      node("n_2", "device.relay.set", { device_id: "gone", entity_key: "pump" }),
      node("n_3", "device.setpoint.set", { device_id: "d1", entity_key: "fan" }),
    ],
    [tent],
  )
  expect(named.map(({ data }) => data.label)).toEqual([
    "Tent · Pump",
    "Cooler",
    "n_2",
    "Tent · Fan",
  ])
  expect(named[3]?.data.json_schema.properties?.value?.type).toBe("boolean")
})
