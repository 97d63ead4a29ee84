import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { hearAnswerDate, serviceNow } from "./serviceClock"

const HOUR = 3_600_000
const START = Date.parse("2026-03-01T10:00:00Z")

beforeEach(() => void vi.useFakeTimers({ now: START }))
afterEach(() => void vi.useRealTimers())

/** An answer of a service whose clock is ahead by so much, which then waits on its way. */
function hear({ aheadMs, waitsMs = 0 }: { aheadMs: number; waitsMs?: number }) {
  const askedAt = Date.now()
  vi.advanceTimersByTime(waitsMs)
  hearAnswerDate(new Date(askedAt + aheadMs).toUTCString(), askedAt)
}

it.each([
  ["behind", [{ aheadMs: 2 * HOUR }], 2 * HOUR],
  ["ahead", [{ aheadMs: -2 * HOUR }], -2 * HOUR],
  ["right, and an answer waits while the phone sleeps", [{ aheadMs: 0, waitsMs: 8 * HOUR }], 0],
  ["right, after one wrong answer", [{ aheadMs: HOUR }, { aheadMs: 0 }], 0],
])("knows the service's time where this device's clock is %s", (_, answers, aheadMs) => {
  hear({ aheadMs: 0 })
  for (const answer of answers) hear(answer)
  expect(Math.abs(serviceNow() - Date.now() - aheadMs)).toBeLessThanOrEqual(1000)
})

it.each([undefined, "Invalid Date", "0", "2026-03-01 04:00:00"])(
  "keeps to what it knows when told %s",
  (date) => {
    hear({ aheadMs: 2 * HOUR })
    const known = serviceNow()
    hearAnswerDate(date, Date.now())
    expect(serviceNow()).toBe(known)
  },
)
