import { expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { cancelScheduledAction, confirmScheduledAction, listScheduledActions } from "./client"

const action = { scheduled_action_id: "a", action_type: "toggle_relay", status: "pending" }

it("confirms only what is confirmed: a cancelled action must switch nothing", async () => {
  const sent = answerRequests(() => ({ data: { ...action, status: "cancelled" } }))
  await cancelScheduledAction("a")
  await confirmScheduledAction("a")
  expect(sent).toMatchObject([
    { line: expect.stringMatching("/a/cancel$"), body: {} },
    { line: expect.stringMatching("/a/confirm$"), body: { confirmation: true } },
  ])
  expect(sent[0]?.body).not.toHaveProperty("confirmation")
})

it("takes no answer without a status for done", async () => {
  answerRequests(() => ({ data: {} }))
  await expect(confirmScheduledAction("a")).rejects.toThrow()
  await expect(listScheduledActions()).rejects.toThrow()
})
