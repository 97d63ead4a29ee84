import { act, fireEvent, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { beforeEach, expect, it } from "vitest"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { NOA, ROBIN, showSection, signInAs } from "../testing"
import { AccountSection } from "./AccountSection"

const at = "2026-01-01T00:00:00Z"
const profile = (user: typeof ROBIN, name: string) => ({
  ...user,
  name,
  role: "gardener",
  created_at: at,
  updated_at: at,
})
const nameField = () => screen.findByLabelText<HTMLInputElement>("Name")

beforeEach(() => signInAs(ROBIN))

it("saves a name once, and shows it as the service answered", async () => {
  const sent = answerRequests(({ line }) => ({
    data: profile(ROBIN, line.startsWith("PUT") ? "Robin F." : "Robin"),
  }))
  showSection(<AccountSection />)
  const field = await nameField()
  expect(screen.getByText("gardener")).toBeTruthy()

  await userEvent.type(field, " Fields ")
  const form = field.closest("form")!
  act(() => {
    fireEvent.submit(form)
    fireEvent.submit(form)
  })
  await screen.findByText("Name updated.")
  const saves = sent.filter(({ line }) => line.startsWith("PUT"))
  expect(saves.map(({ body }) => body)).toEqual([{ name: "Robin Fields" }])
  expect(field.value).toBe("Robin F.")
})

it("keeps the typed name when it couldn't be saved", async () => {
  answerRequests(({ line }) =>
    line.startsWith("PUT") ? { status: 500 } : { data: profile(ROBIN, "Robin") },
  )
  showSection(<AccountSection />)
  await userEvent.type(await nameField(), "a{Enter}")
  await screen.findByText(/Unable to update your name/)
  expect((await nameField()).value).toBe("Robina")
})

it.each([
  ["somebody else's profile", profile(NOA, "Noa")],
  ["a profile without a name", profile(ROBIN, "")],
])("takes %s for no answer, and still lets the user sign out", async (_case, data) => {
  answerRequests(() => ({ data }))
  showSection(<AccountSection />)
  await screen.findByText("Unable to load your profile.")
  expect(screen.getByRole("button", { name: "Log Out" })).toBeTruthy()
})

it("shows the next user nothing of a save that was still running", async () => {
  let answer = (_: FakeAnswer) => {}
  answerRequests(({ line, token }) => {
    if (line.startsWith("PUT")) return new Promise((resolve) => (answer = resolve))
    return { data: token?.includes(NOA.id) ? profile(NOA, "Noa") : profile(ROBIN, "Robin") }
  })
  showSection(<AccountSection />)
  await userEvent.type(await nameField(), "a{Enter}")
  act(() => signInAs(NOA))
  await waitFor(async () => expect((await nameField()).value).toBe("Noa"))
  await act(async () => answer({ data: profile(ROBIN, "Robina") }))
  expect((await nameField()).value).toBe("Noa")
  expect(screen.queryByText("Name updated.")).toBeNull()
})
