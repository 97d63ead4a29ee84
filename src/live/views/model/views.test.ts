import { describe, expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { formatAge } from "./age"
import { dictionary } from "./dictionary"
import { buildLiveMetrics } from "./liveMetrics"
import { type DeviceSnapshotItem, outputsToTimedValues, type TimedValues } from "./timedValues"
import { buildDeviceViews, createViewBuilder, type DeviceViewContext } from "./views"

const NOW = Date.parse("2026-03-01T10:01:00Z")
const at = (time: string) => `2026-03-01T${time}Z`
const ms = (time: string) => Date.parse(at(time))
const device = { id: "u1", device_id: "m1", name: "Tent" } as DeviceRecord

function snapshot(timestamp: string, states: object = {}): DeviceSnapshotItem {
  return {
    device_id: "u1",
    telemetry: { metrics: { temperature: 21 }, timestamp },
    output: { states: { ...states }, reported_at: timestamp },
  }
}

const contextOf = (context: Partial<DeviceViewContext>): DeviceViewContext => ({
  snapshots: new Map(),
  telemetry: {},
  receivedAt: {},
  outputs: {},
  rooms: new Map(),
  now: NOW,
  ...context,
})
const viewOf = (context: Partial<DeviceViewContext>) =>
  buildDeviceViews([device], contextOf(context))[0]!

describe("merging the sources of a device", () => {
  const snapshots = new Map([["u1", snapshot(at("10:00:00"), { fan_in_pct: 20 })]])

  it.each([
    ["newer", "10:00:30", 22],
    ["older", "09:59:00", 21],
  ])("lets the newest report win over a %s live value", (_, received, expected) => {
    const view = viewOf({
      snapshots,
      telemetry: { u1: { temp_1_c: 22 } },
      receivedAt: { u1: { temp_1_c: ms(received) } },
    })
    expect(view.values.temp_1_c).toBe(expected)
  })

  it("gives a tie to the live output", () => {
    const message = { states: { fan_in_pct: 55 }, reported_at: at("10:00:00") }
    const view = viewOf({ snapshots, outputs: { u1: outputsToTimedValues(message, NOW) } })
    expect(view.values.fan_in_pct).toBe(55)
  })

  it("fills gaps with values from a clock that runs ahead, but doesn't take them as presence", () => {
    const view = viewOf({ snapshots: new Map([["u1", snapshot(at("10:04:00"))]]) })
    expect(view).toMatchObject({ values: { temp_1_c: 21 }, lastAt: null, detected: false })
  })
})

it.each([
  ["heard 59 s ago", 59_000, { detected: true, sensorsFresh: true, agoMs: 59_000 }],
  ["heard 61 s ago", 61_000, { detected: false, sensorsFresh: true, agoMs: 61_000 }],
  ["silent for minutes", 241_000, { detected: false, sensorsFresh: false, agoMs: 241_000 }],
])("tells the presence of a device %s, also after a restart", (_, ago, expected) => {
  expect(viewOf({ receivedAt: { u1: { temp_1_c: NOW - ago } } })).toMatchObject(expected)
})

it("doesn't take a new output for a sign of the sensors", () => {
  const receivedAt = { u1: { temp_1_c: NOW - 241_000 } }
  const outputs = { u1: outputsToTimedValues({ states: { fan_in_pct: 55 } }, NOW) }
  expect(viewOf({ receivedAt, outputs })).toMatchObject({ detected: true, sensorsFresh: false })
})

it.each(["__proto__", "constructor"])("shows a device named %s like any other", (id) => {
  const odd = { id, device_id: id, name: "Odd" } as DeviceRecord
  const outputs = dictionary<TimedValues>()
  const [silent] = buildDeviceViews([odd], contextOf({ outputs }))
  expect(silent).toMatchObject({ uuid: id, values: {}, lastAt: null })

  outputs[id] = outputsToTimedValues({ states: { fan_in_pct: 55 } }, NOW)
  const [heard] = buildDeviceViews([odd], contextOf({ outputs: dictionary(outputs) }))
  expect(heard).toMatchObject({ values: { fan_in_pct: 55 }, detected: true })
})

it("gives the same view back until something changes, so that only the others are drawn", () => {
  const build = createViewBuilder()
  const first = { telemetry: { u1: { co2_ppm: 800 } } }
  const [view] = build([device], contextOf(first))
  expect(build([device], contextOf(first))[0]).toBe(view)
  const [changed] = build([device], contextOf({ telemetry: { u1: { co2_ppm: 801 } } }))
  expect(changed?.values.co2_ppm).toBe(801)
})

it.each([
  [59_999, { key: "ago_s", n: 59 }],
  [60_000, { key: "ago_min", n: 1 }],
  [86_400_000, { key: "ago_d", n: 1 }],
])("words an age of %d ms", (age, expected) => {
  expect(formatAge(age)).toEqual(expected)
})

it("works out the air's thirst beside its warmth", () => {
  const metrics = buildLiveMetrics({ temp_1_c: 25, humidity_rh: 60 }, (key: string) => key)
  expect(metrics).toContainEqual(expect.objectContaining({ key: "temp", value: 25, unit: "°C" }))
  const vpd = { key: "vpd", value: expect.closeTo(1.27, 2), unit: "kPa" }
  expect(metrics).toContainEqual(expect.objectContaining(vpd))
})
