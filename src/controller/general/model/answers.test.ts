import { expect, it } from "vitest"
import { toClockDocument, toFirmwareComponents } from "./answers"

it("reads what there is of an odd clock, and nothing of another page", () => {
  const report = { date: "2026-01-12", time: "09:30", reported_at: 5, day_counter: "x" }
  expect(toClockDocument({ policy: { auto: true, tz: "60" }, reported: report })).toEqual({
    policy: { auto: true, tz: undefined },
    reported: { date: "2026-01-12", time: "09:30", reported_at: null, day_counter: null },
    last_requested_at: null,
  })
  expect(toClockDocument({ reported: "soon" })).toMatchObject({ reported: null })
  expect(() => toClockDocument("<html>")).toThrow()
})

it("keeps the firmware of the other chips when one can't be read", () => {
  const c3 = { version: "1.2", avail_version: {}, update_available: true }
  expect(toFirmwareComponents({ components: { c3, f427: "?", f030: null } })).toEqual({
    c3: { version: "1.2", avail_version: null, update_available: true, updated_at: null },
  })
  expect(() => toFirmwareComponents({})).toThrow()
})
