/*
 * Makes an updater for each group of setpoints, each built with its own list of keys. Most lists
 * start from the form's keys and drop some, so a new field is included unless it is excluded here.
 */
import { makeSetpointUpdater } from "@/controller/setpoint"
import { EXIT_NAME_KEYS } from "./model/exits"
import { CO2_KEYS, EXITS_KEYS, FAN_KEYS, GENERAL_KEYS, LIGHT_KEYS } from "./schemas"

/**
 * Dropped names that aren't in the list are ignored without an error.
 */
const without = (keys: readonly string[], ...dropped: string[]) =>
  keys.filter((key) => !dropped.includes(key))

export const CO2_UPDATE_KEYS = without(CO2_KEYS, "start_co2_enabled", "start_fan_enabled")
export const FAN_UPDATE_KEYS = without(
  FAN_KEYS,
  "intake_min_day",
  "intake_min_night",
  "intake_max_day",
  "intake_max_night",
)
export const LIGHT_UPDATE_KEYS = without(LIGHT_KEYS, "cool_down")
export const GENERAL_UPDATE_KEYS = without(GENERAL_KEYS, "cal_light").filter(
  (key) => !key.startsWith("photo_"),
)
/**
 * Drops timer and valve keys of exits 1 to 4, such as exit2_valve_delay; the same key for exit5 or
 * exit12 would stay.
 */
export const EXIT_UPDATE_KEYS = EXITS_KEYS.filter((key) => !/^exit[1-4]_(t\d+_|valve_)/.test(key))

export const updateCO2 = makeSetpointUpdater(CO2_UPDATE_KEYS, "CO2", "co2_fan.co2")
export const updateFan = makeSetpointUpdater(FAN_UPDATE_KEYS, "Fan", "co2_fan.fan")
export const updateLight = makeSetpointUpdater(LIGHT_UPDATE_KEYS, "Light", "co2_fan.light")
export const updateGeneral = makeSetpointUpdater(GENERAL_UPDATE_KEYS, "General", "co2_fan.general")
export const updateExits = makeSetpointUpdater(EXIT_UPDATE_KEYS, "Exits", "co2_fan.exits")
export const updateExitNames = makeSetpointUpdater(EXIT_NAME_KEYS, "Exit names", "co2_fan.exits")
