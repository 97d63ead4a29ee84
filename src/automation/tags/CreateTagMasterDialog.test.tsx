import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { createTag } from "@/core/tags"
import { CreateTagMasterDialog } from "./CreateTagMasterDialog"

afterEach(cleanup)

it("says that a name is taken only when it is, and keeps it either way", async () => {
  let status = 409
  const sent = answerRequests(() => ({ status }))
  const onClose = vi.fn()
  render(
    <CreateTagMasterDialog open categoryId="notificacion" onClose={onClose} onCreate={createTag} />,
  )
  const name = screen.getByTestId<HTMLInputElement>("create-master-name")
  await userEvent.type(name, "  Sala demo {Enter}")
  expect(sent[0]?.body).toEqual({
    slug: "notificacion:sala_demo",
    display_name: "Sala demo",
    category: "notificacion",
  })
  expect((await screen.findByRole("alert")).textContent).toContain("“Sala demo”")

  status = 500
  await userEvent.click(screen.getByTestId("create-master-submit"))
  expect((await screen.findByRole("alert")).textContent).not.toContain("Sala demo")
  expect(name.value).toBe("  Sala demo ")
  expect(onClose).not.toHaveBeenCalled()
})
