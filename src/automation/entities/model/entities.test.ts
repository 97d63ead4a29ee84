import { expect, it } from "vitest"
import type { LogicCatalogDevice } from "@/automation/flows"
import { deviceEntities, nameEntities, setpointEntities } from "./entities"
import { entityToNode } from "./entityNode"
import { entityCount, groupEntities } from "./groups"

const device = (dashboard_id: string | null): LogicCatalogDevice => ({
  device_id: "d1",
  name: "Tent",
  online: true,
  dashboard_id,
  entities: [{ key: "own", label: "Own", node_type: "pump", enabled: true }],
})
const RELAY = { key: "out_1_state", label: "Exit 1", node_type: "output.relay", enabled: true }

it("groups a controller's readings, outputs and settings", () => {
  const groups = groupEntities(deviceEntities(device("velkor_morvik_ec")))
  const tree = groups.map((group) => [group.id, entityCount(group)])
  expect(tree).toEqual([
    ["sensors", 5],
    ["relays", 4],
    ["analog", 3],
    ["setpoints", 37],
  ])
  const [, fan] = groups.at(-1)!.subgroups
  expect(fan).toMatchObject({ id: "fan", subgroups: [{ id: "avanzados" }] })
  expect(fan?.subgroups[0]?.entities.map(({ key }) => key)).toContain("neg_pressure_enabled")
})

it("shows what the service lists for a model it doesn't know", () => {
  for (const model of [null, "constructor", "__proto__"]) {
    expect(deviceEntities(device(model)).map(({ key }) => key)).toEqual(["own"])
  }
  expect(groupEntities([{ ...RELAY, category: "alarms" }])).toEqual([])
})

it("names sensors and outputs in the reader's words, and exits as the grower does", () => {
  const labels = (model: string | null) =>
    nameEntities(deviceEntities(device(model)), { 2: "Pump" }, (key) => `<${key}>`)
      .filter(({ node_type }) => node_type !== "setpoint")
      .map(({ label }) => label)
  const known = labels("velkor_fan_32a")
  expect(known).toContain("<alarms.group_hum>")
  expect(known.slice(-4, -2)).toEqual(["<velkor_fan.exits.exit_label>", "Pump"])
  expect(labels(null)).toEqual(["Own"])
})

it("turns a setting into a node that takes just its kind of value", () => {
  const nodeOf = (key: string) =>
    entityToNode(setpointEntities().find((entity) => entity.key === key)!, device(null), []).data
  expect(nodeOf("neg_pressure_enabled")).toMatchObject({
    label: "Tent · neg pressure enabled",
    io: { inputs: [{ id: "in", label: "set", type: "BOOLEAN" }] },
    json_schema: { properties: { value: { type: "boolean" } } },
  })
  expect(nodeOf("co2_setpoint").json_schema.properties?.value).toEqual({
    type: "integer",
    minimum: 400,
    maximum: 3000,
  })
})

it("builds a relay with or without the service's word on its ports", () => {
  const ports = { level: "ANY" } as const
  const capability = { id: "device.relay.set", kind: "do", port_types: ports, json_schema: {} }
  expect(entityToNode(RELAY, device(null), []).data.io.inputs).toMatchObject([{ id: "in" }])
  expect(entityToNode(RELAY, device(null), [capability])).toMatchObject({
    type: "relays",
    data: { kind: "do", io: { inputs: [{ id: "level" }] }, settings: { entity_key: RELAY.key } },
  })
  const unknown = { ...RELAY, node_type: "pump" }
  expect(entityToNode(unknown, device(null), []).data).toMatchObject({
    capability_id: "pump",
    kind: "action",
    io: { inputs: [], outputs: [] },
  })
})
