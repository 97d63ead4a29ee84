import { act, cleanup, render, renderHook, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it } from "vitest"
import { relay, testNode, wire } from "@/automation/flows/testing"
import { Toaster } from "@/core/ui"
import { useFlowGraph } from "./useFlowGraph"

afterEach(cleanup)

it("brings a removed wire back, but not beside the same one drawn anew", async () => {
  render(<Toaster />)
  const timer = testNode("timer", { outputs: { out: "BOOLEAN" } })
  const edge = wire("timer", "valve", "out", "in")
  const initial = { nodes: [timer, relay("valve")], edges: [edge] }
  const { result } = renderHook(() => useFlowGraph(initial, []))
  const undo = async () => userEvent.click(await screen.findByRole("button", { name: "Undo" }))

  act(() => result.current.removeEdge(edge))
  expect(result.current.edges).toEqual([])
  await undo()
  expect(result.current.edges).toEqual([edge])

  act(() => result.current.removeEdge(edge))
  act(() =>
    result.current.connect({
      source: "timer",
      target: "valve",
      sourceHandle: "out",
      targetHandle: "in",
    }),
  )
  const buttons = await screen.findAllByRole("button", { name: "Undo" })
  await userEvent.click(buttons[0]!)
  expect(result.current.edges).toHaveLength(1)
})
