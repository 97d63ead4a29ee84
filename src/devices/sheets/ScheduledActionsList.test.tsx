import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, fireEvent, render, screen } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { features } from "@/core/config"
import { answerRequests } from "@/core/http/testing"
import { ScheduledActionsList } from "./ScheduledActionsList"
import { scheduledActionQueries } from "./scheduledActionQueries"

it("follows a confirmed action to its end, also when the answer is lost", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const action = {
    scheduled_action_id: "a",
    device_id: "tent",
    action_type: "toggle_relay",
    payload: { channel: 2, state: "on" },
    status: "pending",
  }
  answerRequests(({ line }) => {
    if (line.endsWith("/scheduled-actions")) return { data: { items: [{ ...action }] } }
    if (line.endsWith("/confirm")) action.status = "confirmed"
    return { status: 502 }
  })
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ScheduledActionsList
        query={scheduledActionQueries.ofDevice("tent")}
        testIds={{ list: "list", item: "item", part: "part" }}
        flags={{ ...features, aiChat: true }}
      />
    </QueryClientProvider>,
  )
  await screen.findByText("ON")
  fireEvent.click(screen.getByRole("button", { name: "Confirm" }))
  await screen.findByText("Confirmed")
  expect(screen.queryByRole("alert")).toBeNull()
  action.status = "executed"
  await act(() => vi.advanceTimersByTimeAsync(5000))
  await screen.findByText("Executed")
  vi.useRealTimers()
})
