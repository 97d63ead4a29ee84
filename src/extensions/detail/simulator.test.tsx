/*
 * Checks when the overlay posts the access token to the page in its iframe, and to which origin.
 * Fake timers stand in for the half hour between two posts, and a stubbed window records what is
 * sent.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { SimulatorOverlay } from "./SimulatorOverlay"

const ORIGIN = "https://simulator.test"

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it("gives the access token to the simulator's origin alone, and renews it while shown", () => {
  vi.useFakeTimers()
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "t" }, "first")
  render(<SimulatorOverlay origin={ORIGIN} growId="g 1" onClose={() => {}} />)
  const frame = screen.getByTestId<HTMLIFrameElement>("simulator-iframe")
  expect(frame.src).toBe(`${ORIGIN}/?grow_id=g+1`)

  const postMessage = vi.fn()
  // The stub must be in place before the load event, which triggers the first post.
  Object.defineProperty(frame, "contentWindow", { value: { postMessage } })
  fireEvent.load(frame)
  // The overlay isn't rendered again by the test, so the second post shows that the token is read
  // afresh from the store.
  useAuthStore.getState().setToken("second")
  vi.advanceTimersByTime(30 * 60_000)
  expect(postMessage.mock.calls).toEqual([
    [{ type: "AUTH_TOKEN", token: "first" }, ORIGIN],
    [{ type: "AUTH_TOKEN", token: "second" }, ORIGIN],
  ])
  cleanup()
  // Another half hour after unmounting must add no third call.
  vi.advanceTimersByTime(30 * 60_000)
  expect(postMessage).toHaveBeenCalledTimes(2)
})
