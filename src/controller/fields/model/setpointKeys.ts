/**
 * Builds a catalogue of setpoint keys with their storage type, range, category and source, plus
 * the alias names that lead to them. Compact tuples pass through rows(), which turns them into
 * full entries; numbered() repeats the per-exit and per-timer patterns so that they aren't written
 * out. One sorted batch and one appended batch form `canonical`, and the named and per-exit
 * aliases merge into one lookup by alias. Everything is computed once, when the module loads, and
 * the alias targets are plain strings that must match a canonical key exactly.
 */
export type SetpointCategory = "co2" | "fan" | "light" | "exits" | "general" | "alarms"
export type SetpointStorageType = "int" | "float" | "uint8_t" | "string" | "bool"
/**
 * Numeric limits, a closed list of words, or null for a key that has no stated limit.
 */
export type SetpointRange = { min: number; max: number } | { enum: readonly string[] } | null

export interface SetpointKeyRow {
  key: string
  type: SetpointStorageType
  range: SetpointRange
  category: SetpointCategory
  source: string
}

/**
 * Both bounds are optional, but they count only as a pair: with one of them left out, rows() sets
 * the range to null.
 */
type Row = readonly [key: string, type: SetpointStorageType, min?: number, max?: number]

const MODELS = "Backend/app/models/setpoints"
const LOGIC = "Backend/app/api/v1/logic/setpoint_logic"
const UPDATE = "backend_update_v2"

/**
 * Tests the bounds against undefined rather than for truthiness, so a bound of 0 survives:
 * ["disperse_min", "int", 0, 59] gets { min: 0, max: 59 }, while ["lcd_auto", "bool"] gets null.
 */
function rows(category: SetpointCategory, source: string, list: readonly Row[]): SetpointKeyRow[] {
  return list.map(([key, type, min, max]) => ({
    key,
    type,
    range: min === undefined || max === undefined ? null : { min, max },
    category,
    source,
  }))
}

/**
 * Counts from 1, not 0, because exits, timers and extras are numbered that way in their keys:
 * numbered(3, (n) => `e${n}`) gives e1, e2, e3.
 */
const numbered = <T>(count: number, make: (n: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => make(index + 1))

const EXIT_MODES = [
  "off",
  "t1_heat",
  "t1_cool",
  "t2_heat",
  "t2_cool",
  "rh_hum",
  "rh_deh",
  "timer",
  "valve",
]

const EXIT_SOURCES = ["exits_e1_e4", "exits_e5_e8", "exits_e9_e12"]

/**
 * Gives 13 rows for one exit. The index is (n - 1) / 4 rounded down, so exit 4 takes entry 0, exit
 * 5 entry 1 and exit 12 entry 2; a 13th exit would need another entry in EXIT_SOURCES. The
 * function row is written out because rows() can't produce an enum range.
 */
function exitRows(n: number): SetpointKeyRow[] {
  const source = `${MODELS}/${EXIT_SOURCES[Math.floor((n - 1) / 4)]}`
  return [
    { key: `e${n}_func`, type: "string", range: { enum: EXIT_MODES }, category: "exits", source },
    ...rows("exits", source, [
      [`e${n}_heat_day`, "float", 10, 40],
      [`e${n}_heat_night`, "float", 10, 40],
      [`e${n}_heat_hyst`, "float", 0.5, 10],
      [`e${n}_cool_day`, "float", 10, 40],
      [`e${n}_cool_night`, "float", 10, 40],
      [`e${n}_cool_hyst`, "float", 0.5, 10],
      [`e${n}_hum_day`, "float", 0, 100],
      [`e${n}_hum_night`, "float", 0, 100],
      [`e${n}_hum_hyst`, "float", 1, 20],
      [`e${n}_deh_day`, "float", 0, 100],
      [`e${n}_deh_night`, "float", 0, 100],
      [`e${n}_deh_hyst`, "float", 1, 20],
    ]),
  ]
}

/**
 * Six rows for one timer: hour, minute and second of its "on" and of its "off" moment, as in
 * e1_t2_on_h and e1_t2_off_s.
 */
const timerRows = (exit: number, timer: number): Row[] =>
  ["on", "off"].flatMap((moment): Row[] => [
    [`e${exit}_t${timer}_${moment}_h`, "uint8_t", 0, 23],
    [`e${exit}_t${timer}_${moment}_m`, "uint8_t", 0, 59],
    [`e${exit}_t${timer}_${moment}_s`, "uint8_t", 0, 59],
  ])

/**
 * Sorted across categories by plain string comparison, so the numbers in the keys don't sort as
 * numbers: e10_func comes before e1_func, since "0" precedes "_". The comparator has no result for
 * equal keys and so relies on each key being listed once.
 */
const firstRows = [
  ...rows("co2", `${MODELS}/co2`, [
    ["co2_hysteresis", "int", -500, 0],
    ["co2_setpoint", "int", 400, 3000],
    ["disperse_attempts", "int", 1, 10],
    ["disperse_min", "int", 0, 59],
    ["disperse_sec", "int", 0, 59],
    ["gas_flow", "int", 1, 100],
    ["room_volume", "int", 1, 500],
    ["start_co2_enabled", "bool"],
    ["start_co2_hum", "float", 0, 100],
    ["start_co2_speed", "int", 0, 100],
    ["start_co2_temp", "float", 10, 40],
    ["start_fan_enabled", "bool"],
    ["start_fan_hum", "float", 0, 100],
    ["start_fan_temp", "float", 10, 40],
    ["stop_fan_sec", "int", 0, 59],
  ]),
  ...rows("fan", `${MODELS}/fan`, [
    ["exh_max_day", "int", 0, 100],
    ["exh_max_night", "int", 0, 100],
    ["exh_min_day", "int", 0, 100],
    ["exh_min_night", "int", 0, 100],
    ["fan_hum_day", "float", 0, 100],
    ["fan_hum_hyst", "float", 1, 30],
    ["fan_hum_night", "float", 0, 100],
    ["fan_temp_day", "float", 10, 40],
    ["fan_temp_hyst", "float", 0.5, 10],
    ["fan_temp_night", "float", 10, 40],
    ["intake_max_day", "int", 0, 100],
    ["intake_max_night", "int", 0, 100],
    ["intake_min_day", "int", 0, 100],
    ["intake_min_night", "int", 0, 100],
    ["intake_trigger_temp", "float", 0, 40],
    ["neg_pressure_enabled", "bool"],
    ["neg_pressure_value", "float", -100, 0],
  ]),
  ...rows("light", `${MODELS}/light`, [
    ["cool_down", "int", 0, 60],
    ["dim_from", "float", 10, 50],
    ["dim_to", "float", 10, 50],
    ["light_off_h", "int", 0, 23],
    ["light_off_m", "int", 0, 59],
    ["light_on_h", "int", 0, 23],
    ["light_on_m", "int", 0, 59],
    ["overdrive_end", "int", 0, 100],
    ["overdrive_start", "int", 0, 100],
    ["restart_high", "float", 10, 50],
    ["restart_low", "float", 10, 50],
    ["sunrise_enabled", "bool"],
    ["sunset_minutes", "int", 0, 60],
  ]),
  ...rows("general", `${MODELS}/general`, [
    ["cal_co2", "int", -500, 500],
    ["cal_exhaust", "float", -10, 10],
    ["cal_intake", "float", -10, 10],
    ["cal_rh", "float", -10, 10],
    ["cal_t1", "float", -5, 5],
    ["cal_t2", "float", -5, 5],
    ["date", "string"],
    ["ec_output", "string"],
    ["lcd_auto", "bool"],
    ["lcd_brightness", "int", 0, 100],
    ["log_rate", "int", 1, 60],
    ["photo_level", "int", 0, 100],
    ["photo_switch", "int", 0, 100],
    ["photo_time", "int", 0, 300],
    ["time_format", "int", 12, 24],
    ["time_h", "int", 0, 23],
    ["time_m", "int", 0, 59],
  ]),
  ...rows(
    "general",
    `${MODELS}/extras`,
    numbered(12, (n): Row => [`extra${n}`, "float"]),
  ),
  ...rows("alarms", `${MODELS}/general`, [
    ["alarm_co2_max", "int", 0, 5000],
    ["alarm_hum_max", "float", 0, 100],
    ["alarm_hum_min", "float", 0, 100],
    ["alarm_t1_max", "float", 0, 50],
    ["alarm_t1_min", "float", 0, 50],
    ["alarm_t2_max", "float", 0, 50],
    ["alarm_t2_min", "float", 0, 50],
  ]),
  ...numbered(12, exitRows).flat(),
].sort((a, b) => (a.key < b.key ? -1 : 1))

/**
 * Appended after the sorted rows in the order written here: 2 for CO2, then 4 × 5 × 6 = 120 for
 * timers and 4 × 2 = 8 for valves. Only exits 1 to 4 get timer and valve keys.
 */
const laterRows = [
  ...rows("co2", UPDATE, [
    ["start_fan_m", "uint8_t", 0, 59],
    ["start_fan_s", "uint8_t", 0, 59],
  ]),
  ...rows(
    "exits",
    UPDATE,
    numbered(4, (exit) => numbered(5, (timer) => timerRows(exit, timer)).flat()).flat(),
  ),
  ...rows(
    "exits",
    UPDATE,
    numbered(4, (n): Row[] => [
      [`e${n}_valve_enabled`, "bool"],
      [`e${n}_valve_delay`, "uint8_t", 0, 255],
    ]).flat(),
  ),
]

/**
 * Alias on the left, canonical key on the right. A target that isn't among the rows above makes
 * the catalogue's test fail.
 */
const NAMED_ALIASES = {
  temp1_calib: "cal_t1",
  temp2_calib: "cal_t2",
  co2_calib: "cal_co2",
  display_brightness: "lcd_brightness",
  display_dimm_auto: "lcd_auto",
  co2_high: "co2_setpoint",
  co2_room_volume: "room_volume",
  co2_flow_rate: "gas_flow",
  fan_temp_high_day: "fan_temp_day",
  fan_temp_high_night: "fan_temp_night",
  fan_temp_hysteresis: "fan_temp_hyst",
  fan_humi_high_day: "fan_hum_day",
  fan_humi_high_night: "fan_hum_night",
  fan_humi_hysteresis: "fan_hum_hyst",
  fan_min_speed_day: "exh_min_day",
  fan_max_speed_day: "exh_max_day",
  fan_min_speed_night: "exh_min_night",
  fan_max_speed_night: "exh_max_night",
  fan_intake_fan_min_temp: "intake_trigger_temp",
  fan_npressure_percent: "neg_pressure_value",
  light_sunset_min: "sunset_minutes",
  light_sunrise_ON: "sunrise_enabled",
}

/**
 * The spelling in the alias, then the one in the key; only the humidity parts differ.
 */
const EXIT_ALIAS_PARTS = { heat: "heat", cool: "cool", humi: "hum", dehumi: "deh" }

/**
 * Makes 13 aliases for one exit, the function plus four parts at three moments each. For exit 7,
 * dehumi and hyst pair out7_co2s_dehumi_hyst with e7_deh_hyst. Object.fromEntries later keeps the
 * last of two equal aliases, so a repeated name would silently replace the earlier target.
 */
const exitAliases = (n: number): [string, string][] => [
  [`out${n}_co2s_function`, `e${n}_func`],
  ...Object.entries(EXIT_ALIAS_PARTS).flatMap(([part, short]) =>
    ["day", "night", "hyst"].map((when): [string, string] => [
      `out${n}_co2s_${part}_${when}`,
      `e${n}_${short}_${when}`,
    ]),
  ),
]

const notAColumn = (key: string) => ({
  key,
  status: "REJECTED",
  reason: "No alias mapping and not a setpoints column; ignored by PUT /setpoint",
  evidence: [`${LOGIC}:17`, `${MODELS}/co2`, `${LOGIC}:134`],
})

/**
 * What the service's setpoint endpoint says it accepts. The forms don't follow it: controllers
 * take other ranges, and for the exits even other names.
 */
export const co2fan_setpoint_keys = {
  canonical: [...firstRows, ...laterRows],
  aliases: Object.fromEntries(
    [...Object.entries(NAMED_ALIASES), ...numbered(12, exitAliases).flat()].map(
      ([alias, canonical]) => [alias, { canonical, source: LOGIC }],
    ),
  ) as Record<string, { canonical: string; source: string }>,
  rejected: [notAColumn("csp"), notAColumn("chys")],
  pending_backend_additions: {
    status: "PENDIENTE_DECISION_BACKEND",
    requested_for: "CO2FAN parity unblock",
    reported_missing_keys_count: 34,
    notes: [
      "PUT /setpoint no acepta hoy estas claves; serán canónicas cuando el servidor tenga modelo, rango y alias para ellas.",
      "El pedido informó 34 claves faltantes, pero enumera 35 (2 + 30 + 2 + 1).",
      "log_rate ya existe como canónica; log_rating no existe en el servidor.",
    ],
    groups: [
      {
        group: "general_log",
        requested_keys: ["log_rating"],
        backend_acceptance: "unsupported",
        backend_existing_canonical: ["log_rate"],
        proposed_persistence: "setpoints",
        evidence: [
          `${MODELS}/general`,
          "Backend/app/domains/orchestrator/velkor/setpoint_ranges_fan_general:43",
          `${LOGIC}:134`,
        ],
      },
    ],
  },
}
