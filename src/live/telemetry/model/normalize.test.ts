import { expect, it } from "vitest"
import { normalizeTelemetry } from "./normalize"
import { toFiniteNumber } from "./readValue"

it.each([
  [
    "a short frame",
    { t: "s", s: { t: 245, h: 612, c: 800 } },
    { temp_1_c: 24.5, humidity_rh: 61.2, co2_ppm: 800 },
  ],
  ["hundredths of a degree", { s: { t: 2450 } }, { temp_1_c: 24.5 }],
  ["a raw temperature at the limit", { temp_1_c: 500 }, { temp_1_c: 50 }],
  ["frost", { s: { t: -35 } }, { temp_1_c: -3.5 }],
  ["long names, which are in °C already", { metrics: { temperature: "24.5" } }, { temp_1_c: 24.5 }],
  ["a weak exit level", { o: { e3: 0.5 } }, { out_3_state: true }],
  [
    "relay states before output levels, unreadable ones left out",
    { metrics: { relay_1_state: "false", output_e1: 1, relay_2_state: "on" } },
    { out_1_state: false },
  ],
  [
    "a relay over a flat exit state",
    { out_1_state: true, relay_1_state: 0 },
    { out_1_state: false },
  ],
  ["an unreadable CO₂ step", { co2_step: "x" }, { co2_step: null }],
  ["the CO₂ state for a missing step", { co2_state: 3 }, { co2_step: 3, co2_state: 3 }],
  ["the device's name for an empty one", { name: "", device_name: "Box" }, { name: "Box" }],
  ["a text", "hot", {}],
  ["nothing", null, {}],
])("reads %s", (_, sample, expected) => {
  expect(normalizeTelemetry(sample)).toEqual(expected)
})

it("reads the device's clock with the message that carried it", () => {
  const sample = { o: { h: 7, m: 5, y: 2025, mo: 2, d: 29 }, device_id: "d1" }
  expect(normalizeTelemetry(sample).device_clock_report).toEqual({
    // 2025 has no 29th of February.
    date: null,
    time: "07:05",
    reported_at: null,
    device_id: "d1",
  })
})

it.each([
  ["", 0],
  [" 7 ", 7],
  [true, 1],
  ["7a", null],
  [Number.POSITIVE_INFINITY, null],
  [{}, null],
])("reads %j as the number %j", (value, expected) => {
  expect(toFiniteNumber(value)).toBe(expected)
})
