import { expect, it } from "vitest"
import { formatSensorValue, historySensorRawKeys, isValidHistoryValue } from "./model/catalogue"
import { pointsOfSensor, sensorSeriesFromStats } from "./model/points"

it.each([
  ["temp", 0, false],
  ["temp", 55, true],
  ["fanOut", 0, true],
  ["co2", 100, false],
  ["co2", 10_000, true],
  ["vpd", 0, false],
  ["light", 100.1, false],
] as const)("judges %s at %d", (sensor, value, expected) => {
  expect(isValidHistoryValue(sensor, value)).toBe(expected)
})

it.each([
  ["temp", 21.25, "21.3"],
  ["vpd", 1, "1.00"],
  ["co2", 1234, "1,234"],
  ["temp", undefined, "—"],
] as const)("writes %s %s as %s", (sensor, value, expected) => {
  expect(formatSensorValue(sensor, value, "en")).toBe(expected)
})

it("asks for temperature and humidity to work out the VPD", () => {
  expect(historySensorRawKeys("vpd")).toEqual([
    "temp_c",
    "temp",
    "temperature_c",
    "humidity",
    "humidity_rh",
  ])
  expect(() => historySensorRawKeys("ph")).toThrow("sensor de History desconocido: ph")
})

const at = (second: number) => `2026-03-01T10:00:${String(second).padStart(2, "0")}`
const stats = (series: Record<string, [string, number | null][]>) => ({
  bucket_size: 1,
  series: Object.entries(series).map(([key, data]) => ({ device_id: "d1", key, data })),
})

it("prefers the fullest of a sensor's keys, then the one that the catalogue names first", () => {
  const values = (answer: Record<string, [string, number | null][]>) =>
    sensorSeriesFromStats(stats(answer))
      .get("d1")
      ?.get("temp")
      ?.map(({ v }) => v)
  expect(
    values({
      temp_c: [
        [at(2), 20],
        [at(1), null],
        ["soon", 20],
      ],
      temperature_c: [
        [at(3), 31],
        [at(2), 30],
      ],
    }),
  ).toEqual([30, 31])
  expect(values({ temperature_c: [[at(1), 30]], temp_c: [[`${at(1)}Z`, 20]] })).toEqual([20])
})

it("gives a VPD only where both readings are of the same moment", () => {
  const series = sensorSeriesFromStats(
    stats({
      temp_c: [
        [at(1), 25],
        [at(2), 25],
        [at(3), 55],
        [at(4), 25],
      ],
      humidity: [
        [at(1), 60],
        ["2026-03-01T10:00:02.001", 60],
        [at(3), 60],
        [at(4), 100],
      ],
    }),
  )
  expect(pointsOfSensor(series.get("d1"), "vpd")).toEqual([
    { t: Date.parse(`${at(1)}Z`), v: 1.267 },
  ])
})
