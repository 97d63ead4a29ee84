import { AxiosError } from "axios"
import { expect, it } from "vitest"
import { client } from "@/core/http"
import { fetchTelemetryStats } from "./fetchTelemetryStats"
import { isValidSensorValue } from "./model/sensors"
import { statsToSeries } from "./model/series"

const request = { metrics: [{ device_id: "d1", key: "co2" }], start: "a", end: "b" }

it.each([
  ["a bucket below 0", { bucket_size: -1, series: [] }, { code: "SCHEMA_MISMATCH" }],
  [
    "an empty time",
    { bucket_size: 1, series: [{ device_id: "d1", key: "co2", data: [["", 1]] }] },
    { code: "SCHEMA_MISMATCH" },
  ],
  ["a time-out", new AxiosError("slow", "ECONNABORTED"), { code: "TIMEOUT" }],
  ["no network", new AxiosError("gone", "ERR_NETWORK"), { code: "OFFLINE" }],
  [
    "a refusal",
    new AxiosError("no", "ERR_BAD_RESPONSE", undefined, undefined, { status: 503 } as never),
    { code: "HTTP", details: { status: 503 } },
  ],
  ["anything else", new TypeError("odd"), { code: "UNKNOWN" }],
])("names the failure for %s", async (_, answer, expected) => {
  client.defaults.adapter = async (config) => {
    if (answer instanceof Error) throw answer
    return { data: answer, status: 200, statusText: "", headers: {}, config }
  }
  await expect(fetchTelemetryStats(request)).rejects.toMatchObject(expected)
})

it("gives a device's usable points in order, one for each second", () => {
  const data: [string, number | null][] = [
    ["2026-03-01T10:00:05", 900],
    ["2026-03-01T12:00:01.2+02:00", 700],
    ["2026-03-01T10:00:01.9Z", 701],
    ["2026-03-01T10:00:09Z", null],
    ["2026-03-01T10:00:10Z", 100],
    ["yesterday", 800],
  ]
  const start = Date.parse("2026-03-01T10:00:00Z") / 1000
  const series = statsToSeries(
    {
      bucket_size: 1,
      series: [
        { device_id: "d1", key: "co2", data },
        { device_id: "d1", key: "humidity", data: [["2026-03-01T10:00:00Z", null]] },
        { device_id: "d2", key: "co2", data },
      ],
    },
    "d1",
  )
  expect(series).toHaveLength(1)
  expect(series[0]).toMatchObject({
    sensorKey: "co2",
    unit: "ppm",
    points: [
      { time: start + 1, value: 700 },
      { time: start + 5, value: 900 },
    ],
  })
})

it.each([
  ["temp_c", 0, false],
  ["temp_c", 60, true],
  ["temp_c", 60.1, false],
  ["co2", 101, true],
  ["light_raw", -5, true],
])("judges %s at %d", (key, value, expected) => {
  expect(isValidSensorValue(key, value)).toBe(expected)
})
