export type ExitCategory = "disabled" | "fan" | "sensor" | "timer" | "valve" | "unknown"
export type ThresholdGroup = "heat" | "cool" | "hum" | "deh"

export interface ExitProfileMeta {
  label: string
  shortLabel: string
  summary: string
  category: ExitCategory
  sections: readonly ThresholdGroup[]
}

const meta = (
  label: string,
  shortLabel: string,
  summary: string,
  category: ExitCategory,
  sections: readonly ThresholdGroup[] = [],
): ExitProfileMeta => ({ label, shortLabel, summary, category, sections })

/** Profiles, functions, and the mode ids that generic dashboards use for the same outputs. */
const EXIT_PROFILE_TABLE: Readonly<Record<string, ExitProfileMeta>> = {
  disabled: meta("Disabled", "Disabled", "No automation assigned", "disabled"),
  manual: meta("Manual", "Manual", "Manual control only", "disabled"),
  fan_in: meta("Fan In", "Fan In", "Follows intake fan", "fan"),
  fan_out: meta("Fan Out", "Fan Out", "Follows exhaust fan", "fan"),
  co2_sensor: meta("CO₂ Sensor", "CO₂ Sns", "CO₂ / T1 sensor control", "sensor", [
    "heat",
    "cool",
    "hum",
    "deh",
  ]),
  water_sensor: meta("Water Sensor", "H₂O Sns", "T2 water sensor control", "sensor", [
    "heat",
    "cool",
  ]),
  timer: meta("Timer", "Timer", "Scheduled output", "timer"),
  co2_valve: meta("CO₂ Valve", "CO₂ Vlv", "CO₂ valve control", "valve"),
  heat: meta("Heat", "Heat", "Heating control", "sensor", ["heat"]),
  cool: meta("Cool", "Cool", "Cooling control", "sensor", ["cool"]),
  humify: meta("Humidify", "Humify", "Humidification control", "sensor", ["hum"]),
  dehumify: meta("Dehumidify", "Dehumify", "Dehumidification control", "sensor", ["deh"]),
  off: meta("Disabled", "Disabled", "No automation assigned", "disabled"),
  t1_heat: meta("Sensor 1 Heat", "S1 Heat", "Heating by sensor 1", "sensor", ["heat"]),
  t1_cool: meta("Sensor 1 Cool", "S1 Cool", "Cooling by sensor 1", "sensor", ["cool"]),
  t2_heat: meta("Sensor 2 Heat", "S2 Heat", "Heating by sensor 2", "sensor", ["heat"]),
  t2_cool: meta("Sensor 2 Cool", "S2 Cool", "Cooling by sensor 2", "sensor", ["cool"]),
  rh_hum: meta("Humidifier", "Humidifier", "Humidity control", "sensor", ["hum"]),
  rh_deh: meta("Dehumidifier", "Dehumid.", "Dehumidifying control", "sensor", ["deh"]),
  valve: meta("Electric Valve", "Valve", "Valve output control", "valve"),
}

const UNKNOWN_PROFILE = meta("—", "—", "Configuration unknown", "unknown")

export function exitProfileMeta(id: unknown): ExitProfileMeta {
  const known = typeof id === "string" && Object.hasOwn(EXIT_PROFILE_TABLE, id)
  return (known && EXIT_PROFILE_TABLE[id]) || UNKNOWN_PROFILE
}
