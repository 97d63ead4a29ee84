import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { toast } from "sonner"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { answerRequests, type SentRequest } from "@/core/http/testing"
import type { DeviceView } from "@/live/views"
import { OverviewDeviceCard } from "./OverviewDeviceCard"

const view = {
  device: { id: "d1", device_id: "m1", name: "Tent" },
  uuid: "d1",
  values: { temp_1_c: 21.4, out_1_state: true, out_2_state: false },
  lastAt: 1,
  detected: true,
  sensorsFresh: true,
  agoMs: 2000,
  roomId: null,
  roomName: null,
} as unknown as DeviceView

let profiles: Record<string, string>
let commandStatus: string
let sent: SentRequest[]

beforeEach(() => {
  profiles = { e1_profile: "manual", e2_profile: "timer" }
  commandStatus = "success"
  sent = answerRequests(({ line }) => {
    if (line === "GET /devices/d1/setpoint") return { data: { targets: { ...profiles } } }
    if (line.startsWith("POST")) return { data: { command_id: "c1" } }
    if (line.endsWith("/status")) return { data: { status: commandStatus } }
    return { data: { bucket_size: 60, series: [] } }
  })
})
afterEach(cleanup)

function show(over: Partial<DeviceView> = {}) {
  const card = <OverviewDeviceCard view={{ ...view, ...over }} live active motion={false} />
  const router = createMemoryRouter([{ path: "*", element: card }])
  render(
    <QueryClientProvider client={new QueryClient()}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  )
  return router
}
const relay = (exit: number) => screen.getByTestId<HTMLButtonElement>(`ov2-relay-${exit}`)
const readyRelay = async () => {
  await waitFor(() => expect(relay(1).disabled).toBe(false))
  return relay(1)
}
const commands = () => sent.filter(({ line }) => line.startsWith("POST"))

it("switches only what is set to manual, to the opposite of what the controller reports", async () => {
  show()
  fireEvent.click(await readyRelay())
  expect([relay(2), relay(3)].map(({ disabled }) => disabled)).toEqual([true, true])
  await waitFor(() => expect(commands()).toHaveLength(1))
  expect(commands()[0]?.body).toEqual({ action: "set_relay", channel: 1, value: false })
  await readyRelay()
  expect(relay(1).dataset.state, "the controller has not reported the change").toBe("on")
})

it("sends nothing once the exit has another profile, and says so", async () => {
  const warning = vi.spyOn(toast, "warning")
  show()
  const button = await readyRelay()
  profiles = { e1_profile: "timer" }
  fireEvent.click(button)
  await waitFor(() => expect(sent.filter(({ line }) => line.endsWith("/setpoint"))).toHaveLength(2))
  await waitFor(() => expect(button.getAttribute("aria-busy")).toBe("false"))
  expect(button.disabled).toBe(true)
  expect(warning).toHaveBeenCalledTimes(1)
  expect(commands()).toEqual([])
})

it("says why a relay did not move", async () => {
  const error = vi.spyOn(toast, "error")
  commandStatus = "failed"
  show()
  fireEvent.click(await readyRelay())
  await waitFor(() => expect(error).toHaveBeenCalledTimes(1))

  cleanup()
  sent.length = 0
  show({ detected: false })
  fireEvent.click(await readyRelay())
  expect(error).toHaveBeenCalledTimes(2)
  expect(commands()).toEqual([])
})

it("opens the device by its name or a long press that stays in place, never from a relay", async () => {
  const router = show()
  const opened = vi.fn()
  router.subscribe(opened)
  const press = async (on: HTMLElement, move = 0) => {
    vi.useFakeTimers()
    fireEvent.pointerDown(on, { button: 0, isPrimary: true, clientX: 10, clientY: 10 })
    fireEvent.pointerMove(on, { clientX: 10 + move, clientY: 10 })
    await act(() => vi.advanceTimersByTimeAsync(600))
    fireEvent.pointerUp(on)
    vi.useRealTimers()
  }
  await press(relay(1))
  await press(screen.getByTestId("ov2-outputs"), 9)
  expect(router.state.location.pathname).toBe("/")
  await press(screen.getByTestId("ov2-outputs"), 5)
  expect(router.state.location).toMatchObject({
    pathname: "/devices",
    state: { overviewDeviceId: "d1" },
  })
  expect(opened).toHaveBeenCalledTimes(1)

  const name = screen.getByRole("button", { name: /Tent/ })
  await press(name)
  fireEvent.click(name, { detail: 1 })
  expect(opened, "lifting the finger opens nothing again").toHaveBeenCalledTimes(2)
  fireEvent.pointerDown(name, { button: 0, isPrimary: true })
  fireEvent.pointerUp(name)
  fireEvent.click(name, { detail: 1 })
  expect(opened).toHaveBeenCalledTimes(3)
})
