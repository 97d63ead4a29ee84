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
  // It may be shown an instant before it listens.
  await vi.waitFor(() => {
    window.dispatchEvent(new Event("online"))
    expect(screen.queryByText("Here")).not.toBeNull()
  })
})

it("loads the app anew where the browser no longer asks for a file that is there again", async () => {
  const reload = vi.spyOn(window.location, "reload").mockImplementation(() => {})
  const file = "http://localhost/assets/part.js"
  const Shown = lazyPart(() =>
    Promise.reject(new TypeError(`error loading dynamically imported module: ${file}`)),
  )
  render(<Shown />)
  await userEvent.click(await screen.findByRole("button", { name: "Try again" }))
  await userEvent.click(await screen.findByRole("button", { name: "Try again" }))
  expect(reload).not.toHaveBeenCalled()
  vi.stubGlobal("fetch", async () =>
    Response.json(null, { headers: { "content-type": "text/javascript" } }),
  )
  await userEvent.click(await screen.findByRole("button", { name: "Try again" }))
  await vi.waitFor(() => expect(reload).toHaveBeenCalled())
})
