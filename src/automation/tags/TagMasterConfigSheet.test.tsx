import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { UnsavedQuestion } from "@/core/navigation"
import { parseNotifConfig, type TagRecord } from "@/core/tags"
import { TagMasterConfigSheet } from "./TagMasterConfigSheet"

afterEach(cleanup)

const CREW: TagRecord = {
  tag_id: "4b0c9a52-3a53-4e0c-9c53-0d6a0f1c2b11",
  tenant_id: null,
  slug: "notificacion:crew",
  display_name: "Crew",
  kind: "user",
  category: "notificacion",
  version: 1,
}

it("saves a number with the first press, though its field is only then left", async () => {
  const sent = answerRequests(({ line }) => ({ data: line.startsWith("PATCH") ? CREW : [] }))
  const onClose = vi.fn()
  render(
    <QueryClientProvider client={new QueryClient()}>
      <TagMasterConfigSheet open tag={CREW} onClose={onClose} />
    </QueryClientProvider>,
  )
  const delay = screen.getByTestId("notif-delay-input")
  await userEvent.clear(delay)
  await userEvent.type(delay, "45")
  const save = screen.getByTestId<HTMLButtonElement>("master-config-save")
  expect(save.disabled).toBe(false)
  await userEvent.click(save)
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  const update = sent.find(({ line }) => line.startsWith("PATCH"))
  expect(update?.body).toMatchObject({ notif_config: { delay_seconds: 45 } })
})

it("asks before it closes over a change, but not over a level that it replaced itself", async () => {
  answerRequests(() => ({ data: [] }))
  const onClose = vi.fn()
  const tag = { ...CREW, notif_config: parseNotifConfig({ level: "auto" }) }
  render(
    <QueryClientProvider client={new QueryClient()}>
      <TagMasterConfigSheet open tag={tag} onClose={onClose} />
      <UnsavedQuestion />
    </QueryClientProvider>,
  )
  await userEvent.keyboard("{Escape}")
  expect(onClose).toHaveBeenCalledOnce()

  await userEvent.type(screen.getByTestId("master-config-name"), " two")
  await userEvent.keyboard("{Escape}")
  expect(onClose).toHaveBeenCalledOnce()
  await userEvent.click(screen.getByRole("button", { name: "Close" }))
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(2))
})
