import type { LogicCatalogDevice, LogicCatalogEntity } from "@/automation/flows"
import { co2fan_setpoint_keys, type SetpointKeyRow } from "@/controller/fields"
import { DEVICE_IO_CATALOG, type DeviceIo } from "@/devices/ioCatalog"
import type { TextKey, Translate } from "@/i18n"

/** Models whose settings a flow can change. */
const SETPOINT_DASHBOARDS = new Set([
  "velkor_co2_fan_32a",
  "velkor_morvik_ec",
  "velkor_morvik_ac_ec",
  "tavrin_ac_ec",
])

/** Belong to the installation of the room: no rule has a reason to change them. */
const EXCLUDED_SETPOINT_KEYS = new Set([
  "gas_flow",
  "room_volume",
  "disperse_min",
  "disperse_sec",
  "disperse_attempts",
  "start_fan_m",
  "start_fan_s",
  "stop_fan_sec",
  "restart_high",
  "restart_low",
])

const ADVANCED_SETPOINT_KEYS = new Set([
  "co2_hysteresis",
  "start_co2_speed",
  "fan_temp_hyst",
  "fan_hum_hyst",
  "intake_trigger_temp",
  "neg_pressure_enabled",
  "neg_pressure_value",
  "cool_down",
  "overdrive_start",
  "overdrive_end",
])

const SETPOINT_CATEGORIES = ["co2", "fan", "light"]

const VALUE_TYPES: Record<SetpointKeyRow["type"], LogicCatalogEntity["valueType"]> = {
  int: "int",
  uint8_t: "int",
  float: "float",
  bool: "bool",
  string: "string",
}

const NAME_KEYS = new Map<string, TextKey>([
  ["temp_1_c", "alarms.group_t1"],
  ["temp2_c", "alarms.group_t2"],
  ["humidity_rh", "alarms.group_hum"],
  ["co2_ppm", "alarms.group_co2"],
  ["light_raw", "velkor_fan.light_sensor"],
  ["fan_in_pct", "velkor_fan.fan_in"],
  ["fan_out_pct", "velkor_fan.fan_out"],
  ["light_pct", "velkor_fan.light_label"],
])

function ioCatalogEntities(io: DeviceIo): LogicCatalogEntity[] {
  const entities = (points: DeviceIo["ai"], node_type: string, category: string) =>
    points.map(({ key, label }) => {
      const nameKey = exitOf(key) ? "velkor_fan.exits.exit_label" : NAME_KEYS.get(key)
      return { key, label, nameKey, node_type, category, enabled: true }
    })
  return [
    ...entities(io.ai, "input.sensor", "sensors"),
    ...entities(io.ao, "output.analog", "analog"),
    ...entities(io.di, "input.di", "sensors"),
    ...entities(io.do, "output.relay", "relays"),
  ]
}

export function setpointEntities(): LogicCatalogEntity[] {
  return co2fan_setpoint_keys.canonical
    .filter(({ key, category }) => {
      return SETPOINT_CATEGORIES.includes(category) && !EXCLUDED_SETPOINT_KEYS.has(key)
    })
    .map(({ key, category, type, range }) => ({
      key,
      label: key.replaceAll("_", " "),
      node_type: "setpoint",
      subtype: category,
      enabled: true,
      category: "setpoints",
      subcategory: category,
      valueType: VALUE_TYPES[type],
      ...(ADVANCED_SETPOINT_KEYS.has(key) ? { advanced: true } : {}),
      ...(range && "min" in range ? { min: range.min, max: range.max } : {}),
    }))
}

export function deviceEntities(device: LogicCatalogDevice): LogicCatalogEntity[] {
  const model = device.dashboard_id ?? ""
  const io = DEVICE_IO_CATALOG.get(model)
  const known = [
    ...(io ? ioCatalogEntities(io) : []),
    ...(SETPOINT_DASHBOARDS.has(model) ? setpointEntities() : []),
  ]
  return known.length > 0 ? known : device.entities
}

/** The number of the exit that an entity switches. */
export const exitOf = (key: string) => Number(/^out_(\d+)_state$/.exec(key)?.[1] ?? 0)

/** Exits are called as the grower calls them; what only the service knows keeps its label. */
export function nameEntities(
  entities: readonly LogicCatalogEntity[],
  exits: Readonly<Record<number, string>>,
  t: Translate,
): LogicCatalogEntity[] {
  return entities.map((entity) => {
    const n = exitOf(entity.key)
    const { label, nameKey } = entity
    return { ...entity, label: exits[n] ?? (nameKey ? t(nameKey, label, { n }) : label) }
  })
}
