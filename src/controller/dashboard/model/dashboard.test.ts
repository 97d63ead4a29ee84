/*
 * Pins the pure rules behind the dashboard, from header labels and signal bars to metric colours,
 * CO₂ steps and the spring. No component is rendered; the functions get their input directly.
 * Several cases sit on a limit or just past it, where swapping `>=` for `>` would show.
 */
import { expect, it } from "vitest"
import { controllerModelLabel, wifiBarsFromRssi } from "./header"
import {
  areSensorsStale,
  lightSensorState,
  metricColor,
  metricStatus,
  normalizeCo2Step,
  temp2Color,
  vpdColor,
} from "./live"
import { isAtRest, type Spring, stepSpring } from "./spring"
import { isCo2TabAvailable } from "./tabs"

it.each([
  [undefined, 0],
  [0, 0],
  ["-65", 4],
  [-65.5, 3],
  [-85, 2],
  [-86, 1],
])("a signal of %s dBm lights %i bars", (rssi, bars) => {
  expect(wifiBarsFromRssi(rssi)).toBe(bars)
})

// A missing type offers the tab, while 0 is a known type and doesn't.
it.each([
  [undefined, true],
  [3, true],
  [67, true],
  [65, false],
  [0, false],
])("the sensor type %s offers the CO₂ tab: %s", (type, available) => {
  expect(isCo2TabAvailable(type)).toBe(available)
})

it("names the model by its dashboard before its variant", () => {
  expect(controllerModelLabel("ac_ec", "tavrin_ac_ec")).toBe("Ulvam CO2 Controller AC-EC")
  expect(controllerModelLabel("ec", undefined)).toBe("Velkor_Morvik_EC")
})

// 25 lies a quarter of the way from 24 (hue 140) to 28 (hue 100), so 140 - 40 × 0.25 = 130. -5 and
// 50 lie outside the scale and take the hues of its ends.
it.each([
  ["temp", 25, 130],
  ["temp", -5, 240],
  ["temp", 50, 0],
  ["co2", 1000, 130],
])("colours %s %d with the hue %i", (kind, value, hue) => {
  expect(metricColor(kind, value)).toBe(`hsl(${hue}, 90%, 60%)`)
})

it("has colours for what can't be placed on a scale", () => {
  expect(metricColor("temp", Number.NaN)).toBe("#ffffff")
  expect(vpdColor(0.1)).toBe("hsl(240, 90%, 60%)")
  expect(temp2Color(32)).toBe("hsl(0, 80%, 55%)")
})

it.each([
  [false, 20, false, "offline"],
  [true, 20, true, "disconnected"],
  [true, 0, false, "disconnected"],
  [true, undefined, false, "disconnected"],
  [true, 20, false, undefined],
])("online %s, value %s, stale %s shows %s", (online, value, stale, status) => {
  expect(metricStatus(online, value, stale)).toBe(status)
})

it("takes darkness for a reading of the light sensor", () => {
  expect(lightSensorState(true, 0, false)).toEqual({ kind: "value", value: 0 })
  expect(lightSensorState(true, undefined, false)).toEqual({ kind: "missing" })
})

// An age of exactly 240 s is still fresh, and a missing report time doesn't count as stale.
it("knows the steps of the CO₂ cycle and the age of its sensors", () => {
  expect([4, 7, -1, undefined].map(normalizeCo2Step)).toEqual([4, 0, 0, 0])
  expect([240_000, 240_001].map((now) => areSensorsStale(0, now))).toEqual([false, true])
  expect(areSensorsStale(null, 1e12)).toBe(false)
})

it("swings to its target without passing it", () => {
  let spring: Spring = { position: 0, velocity: 0 }
  let highest = 0
  // The cap of 600 frames, ten seconds at 60 a second, makes a spring that never settles fail the
  // test instead of hanging it.
  for (let frame = 0; frame < 600 && !isAtRest(spring, 10); frame++) {
    spring = stepSpring(spring, 10, "normal", 1 / 60)
    highest = Math.max(highest, spring.position)
  }
  expect(isAtRest(spring, 10)).toBe(true)
  expect(highest).toBeLessThan(10.1)
})
