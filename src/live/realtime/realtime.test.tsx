import { act, cleanup, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { logger } from "@/core/log"
import { type AuthUser, useAuthStore } from "@/core/session"
import { realtimeUrl } from "./model/endpoint"
import { FakeSocket } from "./testing"
import { useRealtimeSocket } from "./useRealtimeSocket"

const latest = FakeSocket.latest
const signIn = (token: string) =>
  act(() => useAuthStore.getState().setAuth({ id: "u1", tenant_id: "t1" } as AuthUser, token))

beforeEach(() => {
  vi.useFakeTimers()
  FakeSocket.opened = []
  vi.stubGlobal("WebSocket", FakeSocket)
  signIn("first")
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it("comes back after ever longer pauses, gives up after ten, and starts afresh once connected", () => {
  const { result } = renderHook(() => useRealtimeSocket())
  const pauses = [2, 4, 8, 16, 30, 30, 30, 30, 30, 30]
  for (const seconds of pauses) {
    const { length } = FakeSocket.opened
    latest().drop()
    act(() => vi.advanceTimersByTime(seconds * 1000 - 1))
    expect(FakeSocket.opened).toHaveLength(length)
    act(() => vi.advanceTimersByTime(1))
    expect(FakeSocket.opened).toHaveLength(length + 1)
  }
  latest().connect()
  expect(result.current.status).toBe("connected")
  latest().drop()
  act(() => vi.advanceTimersByTime(2000))
  expect(FakeSocket.opened).toHaveLength(12)

  for (let retry = 0; retry < 10; retry++) {
    latest().drop()
    act(() => vi.advanceTimersByTime(30_000))
  }
  expect(FakeSocket.opened).toHaveLength(21)
  expect(result.current.status).toBe("disconnected")

  act(() => void window.dispatchEvent(new Event("online")))
  latest().connect()
  expect(result.current.status).toBe("connected")
})

it("opens a new connection when the network is back, or when the service's pings stop", () => {
  const { result } = renderHook(() => useRealtimeSocket())
  latest().connect()
  act(() => void window.dispatchEvent(new Event("online")))
  expect(FakeSocket.opened).toHaveLength(2)
  latest().connect()

  const pass = (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1000))
  latest().receive({ type: "ping" })
  pass(600)
  expect(FakeSocket.opened).toHaveLength(2)
  for (let ping = 0; ping < 2; ping++) {
    latest().receive({ type: "ping" })
    pass(25)
  }
  pass(45)
  latest().receive({ type: "telemetry" })
  pass(74)
  expect(FakeSocket.opened).toHaveLength(2)
  vi.spyOn(logger, "warn").mockReturnValue()
  pass(1)
  expect(FakeSocket.opened).toHaveLength(3)

  // Nothing is judged on the new one before its own first ping.
  latest().connect()
  pass(600)
  expect(result.current.status).toBe("connected")
  expect(FakeSocket.opened).toHaveLength(3)
})

it("takes a burst of pings for silence once, and not again and again", () => {
  renderHook(() => useRealtimeSocket())
  vi.spyOn(logger, "warn").mockReturnValue()
  const pass = (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1000))
  latest().connect()
  latest().receive({ type: "ping" })
  act(() => vi.advanceTimersByTime(5))
  latest().receive({ type: "ping" })
  pass(25)
  expect(FakeSocket.opened).toHaveLength(2)
  latest().connect()
  for (let ping = 0; ping < 5; ping++) {
    latest().receive({ type: "ping" })
    pass(25)
  }
  expect(FakeSocket.opened).toHaveLength(2)
})

it("answers pings itself and hands other messages to their handlers", () => {
  const { result } = renderHook(() => useRealtimeSocket())
  const heard = vi.fn()
  const warned = vi.spyOn(logger, "warn").mockReturnValue()
  result.current.on("telemetry", heard)
  latest().connect()
  latest().receive({ type: "ping", timestamp: "t1" })
  latest().receive({ type: "ping" })
  latest().receive({ type: "telemetry", device_id: "d1" })
  latest().receive({ device_id: "d1" })
  latest().onmessage?.({ data: "not json" })
  expect(warned).toHaveBeenCalledOnce()
  expect(latest().sent).toEqual([
    { type: "pong", timestamp: "t1" },
    { type: "pong", timestamp: "" },
  ])
  expect(heard).toHaveBeenCalledExactlyOnceWith({ type: "telemetry", device_id: "d1" })
})

it("follows the session: a new token reconnects, signing out ends it for good", () => {
  const { result } = renderHook(() => useRealtimeSocket())
  const first = latest()
  first.connect()
  signIn("second")
  expect(first.close).toHaveBeenCalled()
  expect(latest().url).toMatch(/token=second$/)

  act(() => useAuthStore.getState().clearLocalSession())
  act(() => vi.advanceTimersByTime(600_000))
  expect(result.current.status).toBe("disconnected")
  expect(FakeSocket.opened).toHaveLength(2)
})

it("opens nothing while it is switched off", () => {
  const { result } = renderHook(() => useRealtimeSocket({ enabled: false }))
  expect(result.current.status).toBe("disabled")
  expect(result.current.send({})).toBe(false)
  expect(FakeSocket.opened).toHaveLength(0)
})

it.each([
  ["https://api.example/api/v1", false, "wss://api.example/api/v1/realtime"],
  ["https://api.example/api/v1/", false, "wss://api.example/api/v1/realtime"],
  ["http://api.example/", false, "ws://api.example/api/v1/realtime"],
  ["http://127.0.0.1:4010/api/v1", true, "wss://page.example/api/v1/realtime"],
])("finds the channel of %s", (apiUrl, throughPage, expected) => {
  const page = { protocol: "https:", host: "page.example" }
  expect(realtimeUrl(apiUrl, throughPage, page)).toBe(expected)
})
