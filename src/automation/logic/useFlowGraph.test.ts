import { act, renderHook } from "@testing-library/react"
import { type Action, toast } from "sonner"
import { expect, it } from "vitest"
import { relay, sensor, testNode, wire } from "@/automation/flows/testing"
import { type PortEnd, useFlowGraph } from "./useFlowGraph"

function undoLastRemoval() {
  const notice = toast.getHistory().at(-1) as { action?: Action } | undefined
  act(() => notice?.action?.onClick({} as Parameters<Action["onClick"]>[0]))
}

it("brings a removed wire back, but not beside the same one drawn anew", () => {
  const timer = testNode("timer", { outputs: { out: "BOOLEAN" } })
  const edge = wire("timer", "valve", "out", "in")
  const initial = { nodes: [timer, relay("valve")], edges: [edge] }
  const { result } = renderHook(() => useFlowGraph(initial, []))

  act(() => result.current.removeEdge(edge))
  expect(result.current.edges).toEqual([])
  undoLastRemoval()
  expect(result.current.edges).toEqual([edge])

  const ends = { source: "timer", target: "valve", sourceHandle: "out", targetHandle: "in" }
  act(() => result.current.removeEdge(edge))
  act(() => result.current.connect(ends))
  undoLastRemoval()
  expect(result.current.edges).toHaveLength(1)
})

it("says why two ports refuse each other", () => {
  const timer = (id: string) => testNode(id, { outputs: { out: "BOOLEAN" } })
  const initial = {
    nodes: [timer("timer"), timer("other"), sensor("co2"), relay("valve")],
    edges: [wire("timer", "valve", "out", "in")],
  }
  const { result } = renderHook(() => useFlowGraph(initial))
  const out = (nodeId: string): PortEnd => ({ nodeId, id: "out", type: "source" })
  const input: PortEnd = { nodeId: "valve", id: "in", type: "target" }
  const said = (from: PortEnd, to: PortEnd) => {
    act(() => result.current.explainRefusal(from, to))
    return result.current.insight?.message
  }

  expect(said(out("other"), input)).toMatch(/^This input already has a connection/)
  // Also when the wire is drawn from its end.
  expect(said(input, out("other"))).toMatch(/^This input already has a connection/)
  expect(said(out("other"), out("timer"))).toMatch(/^A connection joins an output/)
  act(() => result.current.removeEdge(initial.edges[0]!))
  expect(said(out("co2"), input)).toBe("FLOAT→BOOLEAN blocked: co2 → valve.")
  act(() => result.current.select(initial.nodes[0]!))
  expect(said(out("other"), input)).toBe("timer · output: output.")
})

it("calls an exit by its name as soon as it is known", () => {
  const valve = relay("logic_node_0")
  valve.data.settings = { device_id: "d", entity_key: "out_3_state" }
  const initial = { nodes: [valve], edges: [] }
  const tent = (label: string) => {
    const entity = { key: "out_3_state", label, node_type: "output.relay", enabled: true }
    return [{ device_id: "d", name: "Tent", online: true, dashboard_id: null, entities: [entity] }]
  }
  const { result, rerender } = renderHook(({ devices }) => useFlowGraph(initial, [], devices), {
    initialProps: { devices: tent("Exit 3") },
  })
  const label = () => result.current.nodes[0]?.data.label
  expect(label()).toBe("Tent · Exit 3")
  rerender({ devices: tent("Valve") })
  expect(label()).toBe("Tent · Valve")
})
