import { afterEach, describe, expect, it, vi } from "vitest"
import {
  deviceLocalToEpochSeconds,
  freshAge,
  newestReport,
  offsetChoices,
  offsetLabel,
} from "./deviceTime"
import { applyFirmwareEvents, firmwareProgress, NO_FIRMWARE, updateRunsUntil } from "./firmware"
import { nextRestart, type Restart } from "./restart"

afterEach(() => vi.unstubAllEnvs())

it.each([
  ["2024-02-30", 10, 0, 0, null],
  ["2038-01-19", 3, 14, 0, 2147483640],
  ["2038-01-19", 4, 0, 0, null],
  ["2000-01-01", 0, 0, 60, 946681200],
  ["2026-06-01", Number.NaN, 0, 0, null],
  ["2026-06-01", 0, 0, 841, null],
  ["", 0, 0, 0, null],
])("the controller's %s %i:%i at offset %i is %s", (date, hour, minute, offset, expected) => {
  expect(deviceLocalToEpochSeconds(date, hour, minute, offset)).toBe(expected)
})

it("offers an odd offset of the controller at its place", () => {
  const labels = offsetChoices(7).map(offsetLabel)
  expect(labels).toHaveLength(106)
  expect(labels.slice(48, 51)).toEqual(["UTC+00:00", "UTC+00:07", "UTC+00:15"])
  expect([offsetLabel(-180), offsetLabel(330)]).toEqual(["UTC−03:00", "UTC+05:30"])
})

describe("which clock report counts", () => {
  const at = (second: number, device_id = "d1") => ({
    date: null,
    time: "07:05",
    reported_at: new Date(second * 1000).toISOString(),
    device_id,
  })
  it("is the newest one of this controller", () => {
    expect(newestReport(at(20), at(10), "d1")).toEqual(at(20))
    expect(newestReport(at(5), at(10), "d1")).toEqual(at(10))
    expect(newestReport(at(20, "d2"), undefined, "d1")).toBeUndefined()
    expect(newestReport({ ...at(20), reported_at: null }, at(1), "d1")).toEqual(at(1))
  })
  it("goes stale after 90 seconds", () => {
    expect(freshAge(at(100), 190_000)).toBe(90)
    expect(freshAge(at(100), 191_000)).toBeUndefined()
    expect(freshAge({ ...at(100), time: null }, 100_000)).toBeUndefined()
  })
  it("is as old as it says, also where its time names no zone", () => {
    vi.stubEnv("TZ", "America/Bogota")
    const anHourOld = { ...at(0), reported_at: "2026-06-01T08:00:00" }
    expect(freshAge(anHourOld, Date.UTC(2026, 5, 1, 9))).toBeUndefined()
  })
})

describe("firmware", () => {
  const event = (phase: string, version?: string) => ({ phase, version, at: 0 })
  it("follows its events from the offer to the new version", () => {
    const loaded = { f427: { ...NO_FIRMWARE, version: "2.0.0" } }
    const offered = applyFirmwareEvents(loaded, { f427: event("update_avail", "2.1.0") })
    expect(offered?.f427).toMatchObject({ update_available: true, avail_version: "2.1.0" })
    expect(applyFirmwareEvents(offered, { f427: event("downloading") })).toEqual(offered)
    expect(applyFirmwareEvents(offered, { f427: event("confirmed", "2.1.0") })?.f427).toEqual({
      ...NO_FIRMWARE,
      version: "2.1.0",
    })
  })
  it.each([
    [false, undefined, { pct: 100, failed: false }],
    [true, undefined, { pct: 0, failed: false }],
    [true, event("downloading"), { pct: 50, failed: false }],
    [true, { ...event("chunks"), pct: 72 }, { pct: 72, failed: false }],
    [true, event("rolled_back"), { pct: 0, failed: true }],
    [true, event("news"), { pct: 0, failed: false }],
  ])("update %s with %o is at %o", (available, last, expected) => {
    expect(firmwareProgress(available, last)).toEqual(expected)
  })
})

describe("a running update", () => {
  const offered = { c3: { ...NO_FIRMWARE, update_available: true } }
  const event = (phase: string) => ({ c3: { phase, at: 5000 } })
  const in10Minutes = (at: number) => at + 600_000
  it.each([
    ["was started here", offered, {}, 1000, in10Minutes(1000)],
    ["was started here, before anything is known", undefined, {}, 1000, in10Minutes(1000)],
    ["reports its progress", offered, event("downloading"), 1000, in10Minutes(5000)],
    ["was started elsewhere", undefined, event("verifying"), undefined, in10Minutes(5000)],
    ["is only offered", offered, event("update_avail"), undefined, undefined],
    ["has failed", offered, event("rolled_back"), 1000, undefined],
    ["has ended while nobody looked", { c3: NO_FIRMWARE }, {}, 1000, undefined],
  ])("counts for ten minutes after its last sign when it %s", (_, components, events, at, end) => {
    expect(updateRunsUntil(components, events, at)).toBe(end)
  })
})

describe("a restart", () => {
  const s = 1000
  it.each<[string, Restart, boolean, number, string, string | undefined]>([
    [
      "waits for the controller to go",
      { phase: "waiting-offline", since: 0 },
      true,
      20 * s,
      "waiting-offline",
      undefined,
    ],
    [
      "notices that it went",
      { phase: "sending", since: 0 },
      false,
      1 * s,
      "waiting-online",
      undefined,
    ],
    [
      "isn't done right after the reboot",
      { phase: "waiting-online", since: 0 },
      true,
      5 * s,
      "waiting-online",
      undefined,
    ],
    [
      "is done once the controller stays",
      { phase: "waiting-online", since: 0 },
      true,
      5.1 * s,
      "idle",
      "complete",
    ],
    [
      "gives up on one that never goes",
      { phase: "waiting-offline", since: 0 },
      true,
      90 * s,
      "idle",
      "timeout",
    ],
    [
      "gives up on one that never returns",
      { phase: "waiting-online", since: 0 },
      false,
      90 * s,
      "idle",
      "timeout",
    ],
  ])("%s", (_, restart, online, now, phase, outcome) => {
    const next = nextRestart(restart, online, now)
    expect([next.restart.phase, next.outcome]).toEqual([phase, outcome])
  })
})
