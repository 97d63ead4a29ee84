import { act, cleanup, render, screen } from "@testing-library/react"
import { useState } from "react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { afterEach, expect, it } from "vitest"
import { useGuardedRouter } from "@/core/navigation"
import { LeaveQuestion } from "./LeaveQuestion"

afterEach(cleanup)

let end: (isClaimed: boolean) => void

function Step() {
  useGuardedRouter()
  const [state, setState] = useState({ isRunning: true, isClaimed: false })
  end = (isClaimed) => setState({ isRunning: false, isClaimed })
  return <LeaveQuestion {...state} />
}

it.each([
  ["goes on when the controller is claimed", true, "/devices"],
  ["stays, for the failure to be seen, when the hand-over ends without", false, "/"],
])("%s while it asks", async (_, isClaimed, path) => {
  const router = createMemoryRouter([
    { path: "/", element: <Step /> },
    { path: "/devices", element: null },
  ])
  render(<RouterProvider router={router} />)
  await act(() => router.navigate("/devices"))
  screen.getByTestId("prov-leave")
  await act(async () => end(isClaimed))
  expect(router.state.location.pathname).toBe(path)
  expect(screen.queryByTestId("prov-leave")).toBeNull()
})
