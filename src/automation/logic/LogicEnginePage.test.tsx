import { setTimeout as sleep } from "node:timers/promises"
import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { render, screen } from "@testing-library/react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { LogicEnginePage } from "./LogicEnginePage"

it("keeps a saved rule open when the devices can't be read", async () => {
  const gate = { id: "gate", capability_id: "logic.gate", settings: { subtype: "OR" } }
  const sent = answerRequests(async ({ line }) => {
    await sleep(5)
    if (line.endsWith("/catalog")) return { data: { devices: null } }
    if (line.endsWith("/capabilities")) return { data: [{ id: "logic.gate", port_types: {} }] }
    return { data: { name: "Night", nodes: [gate], connections: [] } }
  })
  const router = createMemoryRouter([{ path: "/logic", element: <LogicEnginePage /> }], {
    initialEntries: ["/logic?id=a"],
  })
  render(
    <QueryClientProvider client={new QueryClient()}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  )
  const node = await screen.findByTestId("logic-node")
  await sleep(200)
  expect(node.isConnected).toBe(true)
  expect(sent.filter(({ line }) => line.endsWith("/catalog")).length).toBeLessThan(3)
})
