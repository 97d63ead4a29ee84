import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import { client } from "@/core/http"
import { ActiveAlarms } from "./AlarmLists"
import { deviceAlarmQueries } from "./queries"

afterEach(cleanup)

it("keeps showing an alarm when it can't be read again", async () => {
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  const alarm = { id: "a1", type: "temp_high", active: true }
  client.defaults.adapter = async (config) => ({
    data: { items: [alarm] },
    status: 200,
    statusText: "",
    headers: {},
    config,
  })
  render(
    <QueryClientProvider client={cache}>
      <ActiveAlarms deviceId="d1" />
    </QueryClientProvider>,
  )
  await screen.findByText("Temperature · High")

  client.defaults.adapter = () => Promise.reject(new Error("no answer"))
  await cache.invalidateQueries({ queryKey: deviceAlarmQueries.ofDevice("d1") })
  await screen.findByRole("alert")
  expect(screen.getByText("Temperature · High")).toBeTruthy()
})
