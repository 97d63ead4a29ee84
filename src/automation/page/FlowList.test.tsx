import { render, screen } from "@testing-library/react"
import { MemoryRouter } from "react-router"
import { expect, it } from "vitest"
import { FlowList } from "./FlowList"

it("calls a flow active only while it runs", () => {
  const now = Date.now()
  const flow = (id: string, enabled: boolean, active_to: number | null) => ({
    id,
    name: id,
    enabled,
    active_to,
  })
  const data = [
    flow("endless", true, null),
    flow("running", true, now + 60_000),
    flow("ended", true, now - 1),
    flow("off", false, null),
  ]
  render(<FlowList flows={{ kind: "known", data, outdated: false, retry: () => {} }} />, {
    wrapper: MemoryRouter,
  })
  expect(screen.getAllByRole("button").map(({ textContent }) => textContent)).toEqual([
    "endlessActive",
    "runningActive",
    "endedPaused",
    "offPaused",
  ])
})
