/**
 * Holds, for each known function, which settings its form asks for, in which group, mode and unit,
 * and under which text keys. Rows made by field go through meta, which derives the text keys and
 * the default write target, and end up in one map that the lookups at the end read. The order here
 * is the order on screen: groups follow this list, and the fields within a group follow their
 * rows. Each pair is the group's id and the name of its text, found under logic.field_meta.groups.
 */
export const FIELD_GROUPS = [
  ["setpoint", "setpoint"],
  ["temperatura", "temperature"],
  ["humedad", "humidity"],
  ["velocidad", "speed"],
  ["salida", "output"],
  ["horario", "schedule"],
  ["tiempos", "duration"],
  ["limites", "limits"],
  ["cuarto", "room"],
  ["seguridad", "safety"],
  ["alarma", "alarm"],
  ["mensaje", "message"],
  ["destinatarios", "recipients"],
  ["valor", "value"],
] as const
/**
 * Taken from the first half of each pair, so a row with a group that isn't listed fails to compile
 * instead of vanishing from the form.
 */
export type FieldGroupId = (typeof FIELD_GROUPS)[number][0]

/**
 * Compared as they stand with the mode held in the settings, so renaming one would leave saved
 * settings without their mode's fields.
 */
export type FieldModeId = "SIMPLE" | "DIA_NOCHE"
export interface FieldMode {
  id: FieldModeId
  label: string
}

/** Labels, helps and descriptions are text keys. */
export interface FieldControl {
  /**
   * The settings key whose value the field shows. It also becomes the key of the form line.
   */
  reads: string
  /**
   * The settings that an edit goes to: the key that is read, unless the row names others.
   */
  writes: string[]
  label: string
  help: string
  group: FieldGroupId
  unit?: string
  /** Shown only in this mode. */
  mode?: FieldModeId
  /** Shown only for these variants of the function. */
  onlyForSubtype?: string[]
}

/**
 * An entry with no controls still marks a function as known: logic.gate has one, while an unlisted
 * id gives undefined.
 */
export interface FieldMeta {
  description: string
  modes?: FieldMode[]
  controls: FieldControl[]
  /** Settings of the function that nobody is asked for. */
  hidden: string[]
}

/**
 * Label and help are left out because meta builds them. The rest is optional here, and Field below
 * makes the key and the group required again.
 */
interface FieldRow extends Partial<Omit<FieldControl, "label" | "help">> {
  /** The name of the texts, where it isn't the settings key. */
  name?: string
}
type Field = FieldRow & Pick<FieldControl, "reads" | "group">

/**
 * A row without a unit gets no unit property at all. What is passed in more comes last and so wins
 * over the arguments before it.
 */
const field = (reads: string, group: FieldGroupId, unit?: string, more: FieldRow = {}): Field => ({
  reads,
  group,
  ...(unit ? { unit } : {}),
  ...more,
})

/**
 * The first mode is the one that the form falls back to when the settings hold none, so the order
 * matters.
 */
const MODES: FieldMode[] = [
  { id: "SIMPLE", label: "logic.field_meta.modes.simple" },
  { id: "DIA_NOCHE", label: "logic.field_meta.modes.day_night" },
]
/**
 * Spread into rows or passed as more. A control with neither of these two is shown in both modes.
 */
const SIMPLE = { mode: "SIMPLE" } as const
const DAY_NIGHT = { mode: "DIA_NOCHE" } as const

/**
 * The part of the text keys that stands for the function: logic.co2_controller gives
 * co2_controller and schedule.window gives schedule_window. The threshold is an exception, as the
 * general rule would give device_telemetry_threshold.
 */
function sectionOf(capabilityId: string): string {
  if (capabilityId === "device.telemetry.threshold") return "telemetry_threshold"
  return capabilityId.replace(/^logic\./, "").replaceAll(".", "_")
}

function meta(
  capabilityId: string,
  fields: Field[] = [],
  more: Partial<FieldMeta> = {},
): [string, FieldMeta] {
  const texts = `logic.field_meta.${sectionOf(capabilityId)}`
  // The default for writes stands before the spread so that a row can replace it, as the fan's
  // simple fields do. The name is taken out first: it only picks the texts and isn't part of a
  // control.
  const controls = fields.map(({ name, ...control }) => ({
    writes: [control.reads],
    ...control,
    label: `${texts}.${name ?? control.reads}.label`,
    help: `${texts}.${name ?? control.reads}.help`,
  }))
  // Since more is spread last, a hidden list given there replaces the empty one.
  return [capabilityId, { description: `${texts}.description`, controls, hidden: [], ...more }]
}

/** Day values of the fan are its "active" ones; the simple field sets day and night alike. */
function fanTarget(key: string, group: FieldGroupId, unit: string): Field[] {
  // For temp_set these are active_temp_set and idle_temp_set. The simple and the day field both
  // read the first, which causes no clash because their modes never show together; their names,
  // ending in _simple and _day, keep the texts apart.
  const [day, night] = [`active_${key}`, `idle_${key}`]
  return [
    field(day, group, unit, { ...SIMPLE, name: `${day}_simple`, writes: [day, night] }),
    field(day, group, unit, { ...DAY_NIGHT, name: `${day}_day` }),
    field(night, group, unit, { ...DAY_NIGHT, name: `${night}_night` }),
  ]
}

/**
 * Shared by the thermostat and the fan. This is safe to reuse because meta copies each row into a
 * new control.
 */
const dayHours = [
  field("day_start", "horario", "HH:MM", DAY_NIGHT),
  field("day_end", "horario", "HH:MM", DAY_NIGHT),
]

/**
 * Keyed by capability id; a second entry with the same id would silently replace the first. The °C
 * of the thermostat's setpoint rows is only the default: fieldUnit turns it into %RH for the
 * humidifier and dehumidifier variants. Rows of different groups may be mixed, since fieldGroups
 * sorts them: the fan's speed rows come first here but are shown after temperature and humidity.
 */
const FIELD_TABLE = new Map<string, FieldMeta>([
  meta(
    "logic.thermostat",
    [
      field("target", "setpoint", "°C", SIMPLE),
      field("hysteresis", "setpoint", "°C", SIMPLE),
      field("target_day", "setpoint", "°C", DAY_NIGHT),
      field("target_night", "setpoint", "°C", DAY_NIGHT),
      field("hysteresis_day", "setpoint", "°C", DAY_NIGHT),
      field("hysteresis_night", "setpoint", "°C", DAY_NIGHT),
      ...dayHours,
      field("diff_inside_outside", "seguridad", "°C", { onlyForSubtype: ["free_cooling"] }),
    ],
    { modes: MODES, hidden: ["idle_set", "idle_hyst", "active_set", "active_hyst"] },
  ),
  meta(
    "logic.fan",
    [
      field("min_speed", "velocidad", "%", SIMPLE),
      field("max_speed", "velocidad", "%", SIMPLE),
      field("min_speed_day", "velocidad", "%", DAY_NIGHT),
      field("min_speed_night", "velocidad", "%", DAY_NIGHT),
      field("max_speed_day", "velocidad", "%", DAY_NIGHT),
      field("max_speed_night", "velocidad", "%", DAY_NIGHT),
      field("neg_pressure", "velocidad", "%"),
      field("keep_min_speed", "velocidad"),
      ...fanTarget("temp_set", "temperatura", "°C"),
      ...fanTarget("temp_hyst", "temperatura", "°C"),
      ...fanTarget("hum_set", "humedad", "%RH"),
      ...fanTarget("hum_hyst", "humedad", "%RH"),
      ...dayHours,
    ],
    {
      modes: MODES,
      hidden: [
        "temp_target_day",
        "temp_target_night",
        "hum_target_day",
        "hum_target_night",
        "temp_hyst_day",
        "temp_hyst_night",
        "hum_hyst_day",
        "hum_hyst_night",
      ],
    },
  ),
  meta(
    "logic.co2_controller",
    [
      field("target", "setpoint", "ppm"),
      field("hysteresis", "setpoint", "ppm"),
      field("volume", "cuarto", "m³"),
      field("flow_rate", "cuarto"),
      field("dispersal_time", "tiempos", "s"),
      field("elapsed_co2", "tiempos", "s"),
      field("elapsed_fan", "tiempos", "s"),
      field("temp_max_co2", "limites", "°C"),
      field("temp_max_fan", "limites", "°C"),
      field("hum_max_co2", "limites", "%RH"),
      field("hum_max_fan", "limites", "%RH"),
      field("max_speed", "velocidad", "%"),
      field("min_speed", "velocidad", "%"),
      field("neg_pressure", "velocidad", "%"),
      field("reset_enabled", "alarma"),
    ],
    { hidden: ["keep_min_speed"] },
  ),
  meta(
    "logic.lighting",
    [
      field("timer_on", "horario", "HH:MM:SS"),
      field("timer_off", "horario", "HH:MM:SS"),
      field("sunrise", "horario", "HH:MM:SS"),
      field("sunset", "horario", "HH:MM:SS"),
      field("set_max", "salida", "%"),
      field("set_min", "salida", "%"),
      field("dim_min", "seguridad", "°C"),
      field("dim_max", "seguridad", "°C"),
      field("shutdown", "seguridad", "°C"),
      field("cooldown", "seguridad", "HH:MM:SS"),
    ],
    { hidden: ["max_output", "min_output", "start_time", "end_time", "safety_shutdown_temp"] },
  ),
  meta("logic.speed_controller", [
    field("exhaust", "velocidad", "%"),
    field("intake", "velocidad", "%"),
  ]),
  meta("logic.changer"),
  meta("logic.gate"),
  meta("schedule.window", [field("ranges", "horario")]),
  meta("schedule.impulse", [
    field("active_interval", "tiempos", "HH:MM:SS"),
    field("active_impulse", "tiempos", "HH:MM:SS"),
    field("idle_interval", "tiempos", "HH:MM:SS"),
    field("idle_impulse", "tiempos", "HH:MM:SS"),
  ]),
  meta("logic.delay", [field("delay", "tiempos", "HH:MM:SS")]),
  meta("logic.compare", [field("threshold", "setpoint"), field("hysteresis", "setpoint")]),
  meta("notification.create", [
    field("title", "mensaje"),
    field("body", "mensaje"),
    field("level", "mensaje"),
    field("tag_selector", "destinatarios"),
  ]),
  meta("notification.event", [
    field("message", "mensaje"),
    field("level", "mensaje"),
    field("tag_selector", "destinatarios"),
  ]),
  meta("device.telemetry.threshold", [
    field("op", "setpoint"),
    field("value", "setpoint"),
    field("tag_selector", "destinatarios"),
  ]),
  meta("logic.speed_compare", [field("port_index", "valor"), field("condition", "valor")]),
  meta("logic.sensor_compare", [field("condition", "valor")]),
  meta("device.sensor.read"),
  meta("device.di.read"),
  meta("device.relay.set", [field("value", "valor")]),
  meta("device.do.set", [field("value", "valor")]),
  meta("device.analog.set", [field("pct", "valor", "%")]),
  meta("device.setpoint.set", [field("value", "valor")]),
])

/**
 * Undefined means that the table doesn't know the function, which is the case schemaFallbackFields
 * is for.
 */
export const fieldMetaOf = (capabilityId: string) => FIELD_TABLE.get(capabilityId)
/**
 * Empty for unknown functions and for those without modes; then no mode is active by default and
 * no control is left out for its mode.
 */
export const fieldModesOf = (capabilityId: string) => fieldMetaOf(capabilityId)?.modes ?? []
/**
 * Keys that the schema fallback must leave out as well, on top of the ones it never offers.
 */
export const hiddenKeysOf = (capabilityId: string) => fieldMetaOf(capabilityId)?.hidden ?? []
