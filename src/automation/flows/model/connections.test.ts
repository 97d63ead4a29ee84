import { expect, it } from "vitest"
import { gate, relay, sensor, testNode, wire } from "../testing"
import { acceptsConnection, wouldCreateCycle } from "./connections"
import { connectionInsight, nodeInsight, statusInsight } from "./insights"
import { sensorKindOfKey } from "./ports"

const CLIMATE = { co2: "FLOAT", temp: "FLOAT" } as const
const thermostat = (id: string, subtype: string) =>
  testNode(id, {
    capability: "logic.thermostat",
    settings: { subtype },
    inputs: { sensor: "FLOAT" },
    outputs: { out: "BOOLEAN" },
  })

const nodes = [
  sensor("temperature"),
  sensor("co2", "CO2_ppm"),
  testNode("contact", { type: "di", outputs: { out: "BOOLEAN" } }),
  testNode("any", { outputs: { out: "ANY" } }),
  testNode("controller", {
    capability: "logic.co2_controller",
    inputs: CLIMATE,
    outputs: { co2_relay: "BOOLEAN" },
  }),
  thermostat("humidifier", "humidifier"),
  thermostat("heater", "heater"),
  testNode("fan", { type: "pwm", inputs: { in: "FLOAT" } }),
  gate("gate"),
  gate("later"),
  relay("relay"),
  relay("busy"),
]
const edges = [
  wire("contact", "gate", "out", "in"),
  wire("gate", "later", "out", "in"),
  wire("later", "busy", "out", "in"),
]

it.each([
  ["a number into a switch", wire("temperature", "relay", "out", "in"), false],
  ["a switch into a number", wire("contact", "fan", "out", "in"), true],
  ["anything into a switch", wire("any", "relay", "out", "in"), true],
  ["a second wire into a relay", wire("contact", "busy", "out", "in"), false],
  ["a second wire into a gate", wire("any", "gate", "out", "in"), true],
  ["CO₂ into the CO₂ input", wire("co2", "controller", "out", "co2"), true],
  ["CO₂ into the temperature input", wire("co2", "controller", "out", "temp"), false],
  ["a temperature into a humidifier", wire("temperature", "humidifier", "out", "sensor"), false],
  ["a temperature into a heater", wire("temperature", "heater", "out", "sensor"), true],
  ["a port that isn't there", wire("contact", "relay", "out", "set"), false],
  ["a node into itself", wire("gate", "gate", "out", "in"), false],
  ["a way back", wire("later", "gate", "out", "in"), false],
  ["a node that is gone", wire("gone", "relay", "out", "in"), false],
])("decides on %s", (_, proposed, accepted) => {
  expect(acceptsConnection(proposed, nodes, edges)).toBe(accepted)
})

it("follows a graph that already has a circle to its end", () => {
  const wires = [
    ["a", "b"],
    ["b", "a"],
    ["b", "c"],
  ] as const
  expect(wouldCreateCycle(wires, "c", "a")).toBe(true)
  expect(wouldCreateCycle(wires, "d", "a")).toBe(false)
})

it.each([
  ["temp_co2", "co2"],
  ["humidity_rh", "humidity"],
  ["in_rh_2", "humidity"],
  ["TEMP2_C", "temp"],
  ["lux", "light"],
  ["exit_1", undefined],
  [undefined, undefined],
])("knows %s as a sensor of %s", (key, kind) => {
  expect(sensorKindOfKey(key)).toBe(kind)
})

it("explains a connection by the port it uses, and a node by its ports", () => {
  const [co2, controller] = [nodes[1]!, nodes[4]!]
  expect(connectionInsight(co2, controller, "out", "temp").message).toBe(
    "Esta entrada necesita un sensor de temperatura, no de CO₂.",
  )
  expect(nodeInsight(controller).message).toBe(
    "controller · entradas: CO₂, temperatura · salidas: relé CO₂.",
  )
})

it("tells the counts only when nothing else needs to be said", () => {
  const refused = connectionInsight(nodes[0]!, nodes[10]!, "out", "in")
  const made = connectionInsight(nodes[2]!, nodes[10]!, "out", "in")
  const status = statusInsight(refused, 2, 1)
  expect(status.message).toBe("Zuzod Uvazez activo con 2 nodos y 1 conexiones.")
  expect(statusInsight(made, 2, 1)).toBe(made)
  expect(statusInsight(status, 3, 2).stats).toEqual({ nodes: 3, edges: 2 })
})
