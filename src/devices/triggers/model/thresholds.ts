/*
 * Describes the sensors that can raise an alarm, with their units and thresholds, and tells which
 * alarm type belongs to which sensor. The list of setting keys is derived from the groups, so a
 * threshold added there is included without a second entry.
 */
import type { GeneralValues } from "@/controller/fields"

export type AlarmSensor = "t1" | "hum" | "co2" | "t2" | "co2_empty"

export type ThresholdValueKey =
  | "alarm_t1_max"
  | "alarm_t1_min"
  | "alarm_hum_max"
  | "alarm_hum_min"
  | "alarm_co2_max"
  | "alarm_t2_max"
  | "alarm_t2_min"

/**
 * Each limit has a twin that switches it on: `alarm_t1_max` goes with `alarm_t1_max_on`.
 */
export type ThresholdKey = ThresholdValueKey | `${ThresholdValueKey}_on`

export type ThresholdValues = Partial<Pick<GeneralValues, ThresholdKey>>

export interface Threshold {
  kind: "high" | "low"
  valueKey: ThresholdValueKey
  enableKey: `${ThresholdValueKey}_on`
}

export interface AlarmSensorGroup {
  sensor: AlarmSensor
  fallbackTitle: string
  unit: string
  thresholds: Threshold[]
}

const high = (valueKey: ThresholdValueKey): Threshold => ({
  kind: "high",
  valueKey,
  enableKey: `${valueKey}_on`,
})
/**
 * Built on `high`, so the enable key is formed in one place; `kind` must come after the spread to
 * replace "high".
 */
const low = (valueKey: ThresholdValueKey): Threshold => ({ ...high(valueKey), kind: "low" })

/**
 * CO₂ has an upper limit only. The empty bottle has no limit to set, yet it needs a group, since
 * titles are looked up here.
 */
export const ALARM_SENSOR_GROUPS: readonly AlarmSensorGroup[] = [
  {
    sensor: "t1",
    fallbackTitle: "Temperatura 1",
    unit: "°C",
    thresholds: [high("alarm_t1_max"), low("alarm_t1_min")],
  },
  {
    sensor: "hum",
    fallbackTitle: "Humedad",
    unit: "%",
    thresholds: [high("alarm_hum_max"), low("alarm_hum_min")],
  },
  { sensor: "co2", fallbackTitle: "CO₂", unit: "ppm", thresholds: [high("alarm_co2_max")] },
  {
    sensor: "t2",
    fallbackTitle: "Temperatura 2",
    unit: "°C",
    thresholds: [high("alarm_t2_max"), low("alarm_t2_min")],
  },
  { sensor: "co2_empty", fallbackTitle: "Botella CO₂", unit: "", thresholds: [] },
]

/**
 * Each value is followed by its switch: `alarm_t1_max`, `alarm_t1_max_on`, `alarm_t1_min` and so
 * on, 14 keys for 7 thresholds.
 */
export const ALARM_THRESHOLD_KEYS: readonly ThresholdKey[] = ALARM_SENSOR_GROUPS.flatMap((group) =>
  group.thresholds.flatMap(({ valueKey, enableKey }) => [valueKey, enableKey]),
)

/**
 * The types don't spell the sensor's key: `temp_high` belongs to `t1`, but `temp2_high` to `t2`.
 */
export const ALARM_TYPE_SENSOR: ReadonlyMap<string, AlarmSensor> = new Map([
  ["temp_high", "t1"],
  ["temp_low", "t1"],
  ["hum_high", "hum"],
  ["hum_low", "hum"],
  ["co2_high", "co2"],
  ["co2_empty", "co2_empty"],
  ["temp2_high", "t2"],
  ["temp2_low", "t2"],
])
