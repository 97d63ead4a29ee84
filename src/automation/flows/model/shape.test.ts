/*
 * Runs small hand-built graphs through the shape check and the summary, and compares the Spanish
 * texts that come back when no translator is passed.
 */
import { expect, it } from "vitest"
import { gate, relay, sensor, testNode, wire } from "../testing"
import { flowSummary, validateFlowShape } from "./shape"

const timer = testNode("timer", { type: "sensors", outputs: { out: "BOOLEAN" } })

// In the loose row the wire from s ends at an id that no node has, so it isn't counted and s is
// reported although a wire names it.
it.each([
  ["nothing", [], [], "El flujo está vacío"],
  ["one node", [timer], [], "Un nodo suelto no se puede guardar"],
  ["no wire", [timer, relay("r")], [], "Un nodo suelto no se puede guardar"],
  [
    "a loose node",
    [timer, relay("r"), sensor("s")],
    [wire("timer", "r"), wire("s", "gone")],
    "Hay nodos sin conectar: s.",
  ],
  ["no trigger", [gate("g"), relay("r")], [wire("g", "r")], "Falta un disparador"],
])("finds the fault in a flow with %s", (_, nodes, edges, problem) => {
  expect(validateFlowShape(nodes, edges)).toContain(problem)
})

it("says in a sentence what a flow does", () => {
  expect(validateFlowShape([timer, relay("r")], [wire("timer", "r")])).toBeUndefined()
  expect(flowSummary([timer, relay("r")], [wire("timer", "r")])).toBe(
    "Cuando actúa timer, se ejecuta r.",
  )
  // Both nodes have one wire in and one out, so there is neither a source nor a sink to name.
  const circle = [wire("a", "b"), wire("b", "a")]
  expect(flowSummary([gate("a"), gate("b")], circle)).toBe("2 nodos y 2 conexiones.")
})
