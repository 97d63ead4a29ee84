import { act, fireEvent, render, screen } from "@testing-library/react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { expect, it } from "vitest"
import { useGuardedRouter } from "@/core/navigation"
import { useLeaveQuestion } from "./useLeaveQuestion"

let isUnsaved = false
const asked: (() => void)[] = []

function Dashboard() {
  useGuardedRouter()
  useLeaveQuestion({ isUnsaved: () => isUnsaved, ask: (leave) => asked.push(leave) })
  return (
    <input
      onBlur={() => {
        isUnsaved = true
      }}
    />
  )
}

it("asks whoever goes back or leaves the page, also about a field that is still being edited", async () => {
  const router = createMemoryRouter(
    [
      { path: "/", element: null },
      { path: "/devices", element: <Dashboard /> },
    ],
    { initialEntries: ["/", "/devices"] },
  )
  render(<RouterProvider router={router} />)
  const staysAfterClosing = () =>
    !fireEvent(window, new Event("beforeunload", { cancelable: true }))
  expect(staysAfterClosing()).toBe(false)

  screen.getByRole("textbox").focus()
  await act(() => router.navigate(-1))
  expect(router.state.location.pathname).toBe("/devices")
  expect(staysAfterClosing()).toBe(true)
  await act(async () => {
    // The user's answer, and the end of a save in the same moment.
    asked[0]?.()
    asked[0]?.()
  })
  expect(router.state.location.pathname).toBe("/")
})
