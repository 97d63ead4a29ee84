const SNAPSHOT_FIELDS = [
  "temp_1_c",
  "temp2_c",
  "humidity_rh",
  "co2_ppm",
  "fan_in_pct",
  "fan_out_pct",
  "light_pct",
] as const

export type SnapshotValues = { [Field in (typeof SNAPSHOT_FIELDS)[number]]?: number }

export interface DeviceSnapshot {
  values: SnapshotValues
  /** When the device reported them, in ms; 0 when nobody says. */
  at: number
}

/** By messaging id of the device. */
export type CanvasSnapshot = Readonly<Record<string, DeviceSnapshot>>

type Answer = Record<string, unknown> | undefined

export function readSnapshot(metrics: Answer, states: Answer): SnapshotValues {
  const sources: Record<(typeof SNAPSHOT_FIELDS)[number], unknown> = {
    temp_1_c: metrics?.temperature ?? states?.actual_temperature,
    temp2_c: states?.temp2_c,
    humidity_rh: metrics?.humidity ?? states?.actual_humidity,
    co2_ppm: metrics?.co2_ppm ?? states?.co2_ppm,
    fan_in_pct: states?.fan_in_pct,
    fan_out_pct: states?.fan_out_pct,
    light_pct: states?.light_pct,
  }
  const values: SnapshotValues = {}
  for (const field of SNAPSHOT_FIELDS) {
    const value = sources[field] == null ? Number.NaN : Number(sources[field])
    if (Number.isFinite(value)) values[field] = value
  }
  return values
}
