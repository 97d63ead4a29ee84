import { act, renderHook } from "@testing-library/react"
import { type Action, toast } from "sonner"
import { expect, it } from "vitest"
import { relay, testNode, wire } from "@/automation/flows/testing"
import { useFlowGraph } from "./useFlowGraph"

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
