import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { render, screen } from "@testing-library/react"
import { MemoryRouter } from "react-router"
import { expect, it } from "vitest"
import type { LogicFlowSummary } from "@/automation/flows"
import { answerRequests } from "@/core/http/testing"
import { FlowList } from "./FlowList"

function showFlows(data: LogicFlowSummary[]) {
  render(
    <QueryClientProvider client={new QueryClient()}>
      <FlowList flows={{ kind: "known", data, outdated: false, retry: () => {} }} />
    </QueryClientProvider>,
    { wrapper: MemoryRouter },
  )
}

it("calls a flow active only while it runs", () => {
  answerRequests(() => ({ status: 502 }))
  const now = Date.now()
  const flow = (id: string, enabled: boolean, active_to: number | null) => ({
    id,
    name: id,
    enabled,
    active_to,
  })
  const data = [
    flow("endless", true, null),
    flow("running", true, now + 60_000),
    flow("ended", true, now - 1),
    flow("off", false, null),
  ]
  showFlows(data)
  expect(screen.getAllByRole("button").map(({ textContent }) => textContent)).toEqual([
    "endlessActive",
    "runningActive",
    "endedPaused",
    "offPaused",
  ])
})

it("tells flows of the same name apart by what they do", async () => {
  const node = (id: string, capability_id: string) => ({ id, capability_id, settings: {} })
  const wire = { src_node: "a", src_port: "out", dst_node: "b", dst_port: "in" }
  answerRequests(({ line }) => {
    if (line.endsWith("/catalog")) return { data: [] }
    if (line.endsWith("/capabilities")) return { data: [{ id: "schedule.window" }] }
    const starts = line.endsWith("/1") ? "schedule.window" : "schedule.impulse"
    const nodes = [node("a", starts), node("b", "notification.create")]
    return { data: { nodes, connections: [wire] } }
  })
  const flow = { name: "Routine", enabled: true, active_to: null }
  showFlows([
    { ...flow, id: "1" },
    { ...flow, id: "2" },
  ])
  await screen.findByText("In response to Timer, it triggers Notification.")
  await screen.findByText("In response to Impulse Timer, it triggers Notification.")
})
