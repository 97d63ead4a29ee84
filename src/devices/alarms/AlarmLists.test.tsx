import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react"
import { toast } from "sonner"
import { afterEach, expect, it, vi } from "vitest"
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

it.each([
  ["not told of a failure when the alarm reads as acknowledged", "2026-01-12T09:32:00Z", false],
  ["told when it doesn't", null, true],
])("whoever acknowledges and gets no answer is %s", async (_, acknowledged_at, isTold) => {
  const told = vi.spyOn(toast, "error")
  const alarm = { id: "a1", type: "temp_high", active: true }
  const items = [alarm]
  const patience: unknown[] = []
  client.defaults.adapter = async (config) => {
    patience.push(config.timeout)
    if (config.method !== "post") {
      return { data: { items }, status: 200, statusText: "", headers: {}, config }
    }
    items[0] = { ...alarm, acknowledged_at } as typeof alarm
    throw new Error("no answer")
  }
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ActiveAlarms deviceId="d1" />
    </QueryClientProvider>,
  )
  fireEvent.click(await screen.findByRole("button"))
  await waitFor(() => expect(screen.queryByRole("button", { name: "Ack" }) !== null).toBe(isTold))
  await waitFor(() => expect(told).toHaveBeenCalledTimes(isTold ? 1 : 0))
  // "Acking…" stands there until a dead service was given up twice.
  expect(patience).toEqual(expect.arrayContaining([15_000, 10_000]))
  told.mockRestore()
})
