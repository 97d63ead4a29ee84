import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { readableRecords } from "@/core/answers"
import { useAuthStore } from "@/core/session"
import { keepNotificationsConnected } from "./connection"
import { inboxNotification } from "./model/inbox"
import { socketUrl } from "./model/socket"

class FakeSocket {
  static opened: FakeSocket[] = []
  onopen?: () => void
  onclose?: () => void
  onerror?: () => void
  onmessage?: (event: { data: string }) => void
  sent: string[] = []
  isClosed = false
  url: string

  constructor(url: string) {
    this.url = url
    FakeSocket.opened.push(this)
  }
  send(text: string) {
    this.sent.push(text)
  }
  close() {
    this.isClosed = true
    // Real sockets report their close late; a detached handler must be gone by then.
    setTimeout(() => this.onclose?.())
  }
  receive(message: unknown) {
    this.onmessage?.({ data: typeof message === "string" ? message : JSON.stringify(message) })
  }
}

const latest = () => FakeSocket.opened.at(-1)!
const signIn = (token: string) =>
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "tent-1" }, token)

let stop = () => {}
const onStatus = vi.fn()
const onNotification = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  FakeSocket.opened = []
  onStatus.mockReset()
  onNotification.mockReset()
  vi.stubGlobal("WebSocket", FakeSocket)
  signIn("first")
  stop = keepNotificationsConnected({ onStatus, onNotification })
})

afterEach(() => {
  stop()
  vi.useRealTimers()
})

it("answers pings, reports notifications and survives what it can't read", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {})
  latest().receive({ type: "ping", timestamp: "t1" })
  latest().receive({ type: "ping" })
  latest().receive("{")
  latest().receive({ type: "notification", id: 5 })

  expect(latest().sent.map((text) => JSON.parse(text).timestamp)).toEqual(["t1", ""])
  expect(onNotification).toHaveBeenCalledTimes(1)
})

it("reconnects ever more slowly, ten times, and at once with a new token", () => {
  const waits: number[] = []
  for (let attempt = 0; attempt < 10; attempt++) {
    const before = FakeSocket.opened.length
    latest().onclose?.()
    let waited = 0
    while (FakeSocket.opened.length === before) {
      vi.advanceTimersByTime(1000)
      waited += 1
    }
    waits.push(waited)
  }
  expect(waits).toEqual([2, 4, 8, 16, 30, 30, 30, 30, 30, 30])

  latest().onclose?.()
  vi.advanceTimersByTime(120_000)
  expect(FakeSocket.opened).toHaveLength(11)

  useAuthStore.getState().setToken("second")
  expect(latest().url).toMatch(/\?token=second$/)
})

it("closes for good when the user signs out or the bell goes", () => {
  useAuthStore.getState().logout()
  vi.advanceTimersByTime(60_000)
  expect(FakeSocket.opened.map(({ isClosed }) => isClosed)).toEqual([true])
  expect(onStatus).toHaveBeenLastCalledWith("disconnected")

  signIn("again")
  stop()
  vi.advanceTimersByTime(60_000)
  expect(FakeSocket.opened.map(({ isClosed }) => isClosed)).toEqual([true, true])
})

it.each([
  ["https://host/api/v1", false, "wss://host/api/v1/notifications/ws"],
  ["https://host/api/v1/", false, "wss://host/api/v1/notifications/ws"],
  ["http://host/", false, "ws://host/api/v1/notifications/ws"],
  ["http://127.0.0.1:4010/api/v1", true, "ws://page:5173/api/v1/notifications/ws"],
])("finds the socket beside %s", (apiUrl, isLocal, expected) => {
  expect(socketUrl(apiUrl, isLocal, { protocol: "http:", host: "page:5173" })).toBe(expected)
})

it("keeps of a notification whatever can be read", () => {
  const item = { id: "1", event_type: "alarm", title: "Hot", body: "Tent", created_at: "now" }
  const answer = [{ ...item, level: "loud" }, { id: "2", title: "Hotter", body: null }, null]
  expect(readableRecords(inboxNotification, answer)).toMatchObject([
    { level: "info", read_at: null },
    { title: "Hotter", body: "" },
  ])
  expect(() => readableRecords(inboxNotification, [null])).toThrow()
})
