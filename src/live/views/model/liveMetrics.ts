import type { Translate } from "@/i18n"
import { computeVpdKpa } from "@/live/records"
import { sensorDecimals } from "@/live/stats"
import { type TelemetryMap, toFiniteNumber } from "@/live/telemetry"

export type LiveMetricKey = "co2" | "temp" | "humidity" | "vpd" | "light"

export interface LiveMetric {
  key: LiveMetricKey
  value: number | null
  decimals: number
  unit: string
  label: string
}

type Labels = Record<LiveMetricKey, string>

const labelsByLanguage = new WeakMap<Translate, Labels>()

/** Looked up once for each language: lists with hundreds of devices ask many times a second. */
function labelsOf(t: Translate): Labels {
  const known = labelsByLanguage.get(t)
  if (known) return known
  const labels = {
    co2: t("history.v2.sensor_short.co2", "CO₂"),
    temp: t("history.v2.sensor_short.temp", "Temp"),
    humidity: t("history.v2.sensor_short.humidity", "Humidity"),
    vpd: t("history.v2.sensor_short.vpd", "VPD"),
    light: t("history.v2.sensor_short.light", "Light"),
  }
  labelsByLanguage.set(t, labels)
  return labels
}

export function buildLiveMetrics(values: TelemetryMap, t: Translate): LiveMetric[] {
  const read = (value: unknown) => (value == null ? null : toFiniteNumber(value))
  const temperature = read(values.temp_1_c)
  const humidity = read(values.humidity_rh)
  const labels = labelsOf(t)
  const metric = (key: LiveMetricKey, value: number | null, unit: string) => ({
    key,
    value,
    unit,
    label: labels[key],
    decimals: key === "light" ? 0 : sensorDecimals(key),
  })
  return [
    metric("co2", read(values.co2_ppm), "ppm"),
    metric("temp", temperature, "°C"),
    metric("humidity", humidity, "%"),
    metric("vpd", computeVpdKpa(temperature, humidity), "kPa"),
    metric("light", read(values.light_pct), "%"),
  ]
}
