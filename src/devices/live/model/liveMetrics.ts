/*
 * Turns the latest telemetry of a device into five metrics in a fixed order, with translated
 * labels. A metric without a value stays in the list as null, so the layout doesn't shift.
 */
import { computeVpdKpa } from "@/devices/records"
import { sensorDecimals } from "@/devices/stats"
import { type TelemetryMap, toFiniteNumber } from "@/devices/telemetry"
import type { Translate } from "@/i18n"

export type LiveMetricKey = "co2" | "temp" | "humidity" | "vpd" | "light"

export interface LiveMetric {
  key: LiveMetricKey
  value: number | null
  decimals: number
  unit: string
  label: string
}

export function buildLiveMetrics(values: TelemetryMap, t: Translate): LiveMetric[] {
  // Null and undefined are kept apart from numbers, so a missing reading can't turn up as 0.
  const read = (value: unknown) => (value == null ? null : toFiniteNumber(value))
  const temperature = read(values.temp_1_c)
  const humidity = read(values.humidity_rh)
  // Light is a whole percentage taken from the output, not from the sensor, so it doesn't ask
  // sensorDecimals.
  const metric = (key: LiveMetricKey, value: number | null, unit: string, label: string) => ({
    key,
    value,
    unit,
    label,
    decimals: key === "light" ? 0 : sensorDecimals(key),
  })
  return [
    metric("co2", read(values.co2_ppm), "ppm", t("history.v2.sensor_short.co2", "CO₂")),
    metric("temp", temperature, "°C", t("history.v2.sensor_short.temp", "Temp")),
    metric("humidity", humidity, "%", t("history.v2.sensor_short.humidity", "Humidity")),
    metric(
      "vpd",
      computeVpdKpa(temperature, humidity),
      "kPa",
      t("history.v2.sensor_short.vpd", "VPD"),
    ),
    metric("light", read(values.light_pct), "%", t("history.v2.sensor_short.light", "Light")),
  ]
}
