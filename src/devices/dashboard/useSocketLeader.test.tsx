import { act, cleanup, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { useSocketLeader } from "./useSocketLeader"

/** Tabs of one browser: each hears what the others post, at once. */
class FakeChannel {
  static open = new Set<FakeChannel>()
  onmessage?: (event: { data: unknown }) => void
  readonly name: string
  constructor(name: string) {
    this.name = name
    FakeChannel.open.add(this)
  }
  postMessage(data: unknown) {
    for (const other of FakeChannel.open) {
      if (other !== this && other.name === this.name) other.onmessage?.({ data })
    }
  }
  close = () => FakeChannel.open.delete(this)
}

beforeEach(() => {
  localStorage.clear()
  FakeChannel.open.clear()
  vi.stubGlobal("BroadcastChannel", FakeChannel)
})
afterEach(cleanup)

const openTab = (deviceId = "d1") => renderHook(() => useSocketLeader(deviceId))
const leads = (tab: ReturnType<typeof openTab>) => tab.result.current.isPrimary

it("gives each device one leading tab, whose messages reach the others", () => {
  const [first, second, other] = [openTab(), openTab(), openTab("d2")]
  expect([leads(first), leads(second), leads(other)]).toEqual([true, false, true])

  const heard = vi.fn()
  second.result.current.onMessage(heard)
  other.result.current.onMessage(heard)
  first.result.current.broadcast({ type: "telemetry", device_id: "d1" })
  expect(heard).toHaveBeenCalledExactlyOnceWith({ type: "telemetry", device_id: "d1" })
})

it("hands the lead over when the leading dashboard closes", () => {
  const [first, second] = [openTab(), openTab()]
  act(() => first.unmount())
  expect(leads(second)).toBe(true)
})

it("leaves no key behind when the page goes away, so that the next tab can lead", () => {
  openTab()
  act(() => void window.dispatchEvent(new Event("pagehide")))
  expect(localStorage).toHaveLength(0)
  expect(leads(openTab())).toBe(true)
})
