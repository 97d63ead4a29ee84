import type { TextKey } from "@/i18n"

export type ExitCategory = "disabled" | "fan" | "sensor" | "timer" | "valve" | "unknown"
export type ThresholdGroup = "heat" | "cool" | "hum" | "deh"

export interface ExitProfileMeta {
  label: TextKey
  /** For narrow places. */
  shortLabel: TextKey
  summary: TextKey
  category: ExitCategory
  sections: readonly ThresholdGroup[]
}

type NameIn<Key> = Key extends `velkor_fan.exits.kinds.${infer Name}.label` ? Name : never

const meta = (
  name: NameIn<TextKey>,
  category: ExitCategory,
  sections: readonly ThresholdGroup[] = [],
): ExitProfileMeta => ({
  label: `velkor_fan.exits.kinds.${name}.label`,
  shortLabel: `velkor_fan.exits.kinds.${name}.short`,
  summary: `velkor_fan.exits.kinds.${name}.summary`,
  category,
  sections,
})

/** Profiles, functions, and the mode ids that generic dashboards use for the same outputs. */
const EXIT_PROFILE_TABLE: Readonly<Record<string, ExitProfileMeta>> = {
  disabled: meta("disabled", "disabled"),
  manual: meta("manual", "disabled"),
  fan_in: meta("fan_in", "fan"),
  fan_out: meta("fan_out", "fan"),
  co2_sensor: meta("co2_sensor", "sensor", ["heat", "cool", "hum", "deh"]),
  water_sensor: meta("water_sensor", "sensor", ["heat", "cool"]),
  timer: meta("timer", "timer"),
  co2_valve: meta("co2_valve", "valve"),
  heat: meta("heat", "sensor", ["heat"]),
  cool: meta("cool", "sensor", ["cool"]),
  humify: meta("humify", "sensor", ["hum"]),
  dehumify: meta("dehumify", "sensor", ["deh"]),
  off: meta("disabled", "disabled"),
  t1_heat: meta("t1_heat", "sensor", ["heat"]),
  t1_cool: meta("t1_cool", "sensor", ["cool"]),
  t2_heat: meta("t2_heat", "sensor", ["heat"]),
  t2_cool: meta("t2_cool", "sensor", ["cool"]),
  rh_hum: meta("rh_hum", "sensor", ["hum"]),
  rh_deh: meta("rh_deh", "sensor", ["deh"]),
  valve: meta("valve", "valve"),
}

const UNKNOWN_PROFILE = meta("unknown", "unknown")

export function exitProfileMeta(id: unknown): ExitProfileMeta {
  const known = typeof id === "string" && Object.hasOwn(EXIT_PROFILE_TABLE, id)
  return (known && EXIT_PROFILE_TABLE[id]) || UNKNOWN_PROFILE
}
