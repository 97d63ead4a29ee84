/*
 * Derives key lists, default values, value types and validation schemas from the field specs, so
 * that a field is described in one place. The reported schemas check fields singly and accept
 * partial objects; the save schemas reuse them and add the rules across fields. A patch should be
 * completed with the form's values before it meets a save schema, because half a pair is refused.
 */
import { buildFieldSpecSchema, fieldSpecDefaults, fieldSpecKeys } from "@/core/ui"
import { CO2_FIELD_SPECS } from "./model/co2"
import { EXITS_FIELD_SPECS } from "./model/exits"
import { FAN_FIELD_SPECS, FAN_ORDERED_PAIRS } from "./model/fan"
import { GENERAL_FIELD_SPECS } from "./model/general"
import { LIGHT_FIELD_SPECS, LIGHT_ORDERED_PAIRS } from "./model/light"
import { checkDispersalMinimum, checkOrderedPairs } from "./model/rules"

export const CO2_KEYS = fieldSpecKeys(CO2_FIELD_SPECS)
export const CO2_DEFAULTS = fieldSpecDefaults(CO2_FIELD_SPECS)
export const FAN_KEYS = fieldSpecKeys(FAN_FIELD_SPECS)
export const FAN_DEFAULTS = fieldSpecDefaults(FAN_FIELD_SPECS)
export const LIGHT_KEYS = fieldSpecKeys(LIGHT_FIELD_SPECS)
export const LIGHT_DEFAULTS = fieldSpecDefaults(LIGHT_FIELD_SPECS)
export const GENERAL_KEYS = fieldSpecKeys(GENERAL_FIELD_SPECS)
export const GENERAL_DEFAULTS = fieldSpecDefaults(GENERAL_FIELD_SPECS)
export const EXITS_KEYS = fieldSpecKeys(EXITS_FIELD_SPECS)
export const EXITS_DEFAULTS = fieldSpecDefaults(EXITS_FIELD_SPECS)

/**
 * Taken from the defaults, so these types change with whatever fieldSpecDefaults returns.
 */
export type Co2Values = typeof CO2_DEFAULTS
export type FanValues = typeof FAN_DEFAULTS
export type LightValues = typeof LIGHT_DEFAULTS
export type GeneralValues = typeof GENERAL_DEFAULTS
/**
 * Keys are held to a pattern, not listed: e3_func and exit3_valve_delay both fit.
 */
export type ExitsValues = Record<`e${number}_${string}` | `exit${number}_${string}`, unknown>

/** What the controller may report: ranges only, each field by itself. */
export const co2ReportedSchema = buildFieldSpecSchema(CO2_FIELD_SPECS).partial()
export const fanReportedSchema = buildFieldSpecSchema(FAN_FIELD_SPECS).partial()
export const lightReportedSchema = buildFieldSpecSchema(LIGHT_FIELD_SPECS).partial()
export const generalReportedSchema = buildFieldSpecSchema(GENERAL_FIELD_SPECS).partial()
/**
 * Not made partial, unlike the reported schemas above.
 */
export const exitsValidationSchema = buildFieldSpecSchema(EXITS_FIELD_SPECS)

/** What a save may send: the ranges and the rules across fields. */
export const co2PartialSchema = co2ReportedSchema.superRefine(checkDispersalMinimum)
/**
 * checkOrderedPairs needs the pairs as well, hence the wrapper.
 */
export const fanPartialSchema = fanReportedSchema.superRefine((values, context) =>
  checkOrderedPairs(values, FAN_ORDERED_PAIRS, context),
)
export const lightPartialSchema = lightReportedSchema.superRefine((values, context) =>
  checkOrderedPairs(values, LIGHT_ORDERED_PAIRS, context),
)
