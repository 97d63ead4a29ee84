import { expect, it } from "vitest"
import { gate, relay, sensor, testNode, wire } from "../testing"
import { splitPorts, visualTypeOf } from "./capability"
import { fromAutomationFlow, toAutomationFlow } from "./document"
import type { LogicCapability } from "./types"

const meta = { name: "Night", enabled: true }
const di = (id: string) => testNode(id, { type: "di", outputs: { out: "BOOLEAN" } })

const GATE: LogicCapability = {
  id: "logic.gate",
  kind: "condition",
  port_types: { in: "BOOLEAN", out: "BOOLEAN" },
  json_schema: {},
}

it("keeps three wires into one gate through saving and reading", () => {
  const nodes = [di("a"), di("b"), di("c"), gate("g"), relay("r")]
  const edges = [
    wire("a", "g", "out", "in"),
    wire("gone", "g", "out", "in"),
    wire("b", "g"),
    wire("c", "g", "out", "in"),
    wire("g", "r", "out", "in"),
  ]
  const flow = toAutomationFlow(nodes, edges, meta)

  expect(flow.connections.map(({ src_node, dst_port }) => [src_node, dst_port])).toEqual([
    ["a", "in-0"],
    ["b", "in-1"],
    ["c", "in-2"],
    ["g", "in"],
  ])
  const read = fromAutomationFlow(flow, [GATE])
  expect(read.edges.map(({ targetHandle }) => targetHandle)).toEqual(["in", "in", "in", "in"])
  expect(toAutomationFlow(read.nodes, read.edges, meta).connections).toEqual(flow.connections)
})

it("writes a plain port when the other wire leads from a node that is gone", () => {
  const edges = [wire("gone", "g", "out", "in"), wire("a", "g", "out", "in")]
  const flow = toAutomationFlow([di("a"), gate("g")], edges, meta)
  expect(flow.connections.map(({ dst_port }) => dst_port)).toEqual(["in"])
})

it("refuses to save a number that is wired to a switch", () => {
  const save = () => toAutomationFlow([sensor("s"), relay("r")], [wire("s", "r")], meta)
  expect(save).toThrow("FLOAT→BOOLEAN connection blocked: out → in.")
})

it("saves whole positions and reads what it can't place onto a grid", () => {
  const node = { ...gate("g"), position: { x: 10.4, y: -2.5 } }
  const flow = toAutomationFlow([node], [], meta)
  expect(flow.nodes[0]?.settings._pos).toEqual({ x: 10, y: -2 })

  const unplaced = { id: "x", capability_id: "logic.later", settings: { _pos: { x: "1" }, a: 1 } }
  const saved = {
    ...unplaced,
    settings: { _pos: { x: 1e300, y: 0 } },
    interest: { tag: "vip" },
  }
  const read = fromAutomationFlow({ ...flow, nodes: [...flow.nodes, unplaced, saved, saved] }, [])
  expect(read.nodes.map(({ position }) => position)).toEqual([
    { x: 10, y: -2 },
    { x: 240, y: 90 },
    { x: 420, y: 90 },
    { x: 60, y: 240 },
  ])
  expect(read.nodes[1]).toMatchObject({
    type: "functions",
    data: { label: "x", settings: { a: 1 }, io: { inputs: [], outputs: [] } },
  })
  const again = toAutomationFlow(read.nodes, [], meta)
  expect(again.nodes.map((one) => "interest" in one)).toEqual([false, false, true, true])
})

it.each([
  ["device.sensor.read", "trigger", "sensors"],
  ["device.analog.set", "action", "pwm"],
  ["logic.gate", "condition", "conditions"],
  ["schedule.window", "trigger", "sensors"],
  ["notification.create", "action", "functions"],
])("shows %s of kind %s among the %s", (id, kind, type) => {
  expect(visualTypeOf({ id, kind })).toBe(type)
})

it("takes the intake fan for an output", () => {
  const { inputs, outputs } = splitPorts({ ...GATE, port_types: { in: "ANY", intake: "FLOAT" } })
  expect([inputs, outputs].map((ports) => ports.map(({ id }) => id))).toEqual([["in"], ["intake"]])
})
