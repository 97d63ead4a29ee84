import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { lazyPart, lazyScreen } from "."

beforeEach(() => vi.stubGlobal("fetch", () => Promise.reject(new Error("offline"))))
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

it.each([
  ["screen", lazyScreen],
  ["part", lazyPart],
])("asks the network again for a %s that didn't load", async (_name, lazily) => {
  let loads = 0
  const Shown = lazily(async () => {
    loads += 1
    if (loads < 3) throw new Error("offline")
    return () => <p>Here</p>
  })
  const { rerender } = render(<Shown />)
  await userEvent.click(await screen.findByRole("button", { name: "Try again" }))
  await screen.findByRole("button", { name: "Try again" })
  rerender(<Shown />)
  expect(loads).toBe(2)
  await userEvent.click(screen.getByRole("button", { name: "Try again" }))
  await screen.findByText("Here")
})

it("loads by itself once the network is back", async () => {
  let isOnline = false
  const Shown = lazyPart(async () => {
    if (!isOnline) throw new Error("offline")
    return () => <p>Here</p>
  })
  render(<Shown />)
  await screen.findByRole("button", { name: "Try again" })
  isOnline = true
  window.dispatchEvent(new Event("online"))
  await screen.findByText("Here")
})
