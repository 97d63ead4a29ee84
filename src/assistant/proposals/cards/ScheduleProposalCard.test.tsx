import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it } from "vitest"
import type { ScheduleProposal } from "@/assistant/proposals/schedule"
import { client } from "@/core/http"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { ScheduleProposalCard } from "./ScheduleProposalCard"

afterEach(cleanup)

const proposal = {
  scheduled_action_id: "a",
  conversation_id: "c",
  device_id: null,
  action_type: "toggle_relay",
  kind: "device",
  payload: { state: "on" },
  preview_text: "",
  status: "pending",
  created_at: "",
} as const
const show = (shown: ScheduleProposal) =>
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ScheduleProposalCard proposal={shown} />
    </QueryClientProvider>,
  )
const listed = (status: string): FakeAnswer => ({ data: { items: [{ ...proposal, status }] } })

it.each([
  ["what became of the action", listed("executed"), "Action executed", false],
  ["that nothing happened", listed("pending"), "Could not update the scheduled action.", true],
  ["that it doesn't know", { status: 0 }, "This couldn't be refreshed and may have changed.", true],
])("tells %s when the answer to a yes is lost", async (_, list, shown, canConfirm) => {
  answerRequests(({ line }) => (line.endsWith("/confirm") ? { status: 0 } : list))
  show(proposal)
  await userEvent.click(screen.getByRole("button", { name: "Confirm" }))
  await screen.findByText(shown)
  expect(screen.queryByRole("button", { name: "Confirm" }) !== null).toBe(canConfirm)
})

it("can be confirmed in time where this device's clock is ahead", async () => {
  const minutesLater = (minutes: number) => new Date(Date.now() + minutes * 60_000)
  answerRequests(() => ({ headers: { date: minutesLater(-6).toUTCString() } }))
  await client.get("/a")
  show({ ...proposal, expires_at: minutesLater(-1).toISOString() })
  screen.getByRole("button", { name: "Confirm" })
})
