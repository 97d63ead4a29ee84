/*
 * Checks the settings form and the palette against the real field table and the English texts. The
 * cases cover which fields a variant and mode bring up, where their edits go, whether each text
 * key leads to a text, and what is offered for a given list of capabilities.
 */
import { expect, it } from "vitest"
import english from "@/i18n/locales/en/logic.json"
import { fieldGroups, schemaFallbackFields } from "./fields"
import { FIELD_GROUPS, fieldMetaOf } from "./fieldTable"
import { paletteItems } from "./palette"

/**
 * Flattens each group to its id followed by its fields with their units, so that an expected form
 * reads as a short list.
 */
const shown = (capability: string, subtype?: string, mode?: string) =>
  fieldGroups(capability, subtype, mode).map(({ group, fields }) => [
    group,
    ...fields.map(({ key, unit }) => (unit ? `${key} ${unit}` : key)),
  ])

// Without a mode the heater gets the fields of SIMPLE, the first mode. For the dehumidifier only
// the setpoint group turns to %RH; the day hours keep HH:MM.
it.each([
  ["heater", undefined, [["setpoint", "target °C", "hysteresis °C"]]],
  [
    "dehumidifier",
    "DIA_NOCHE",
    [
      [
        "setpoint",
        "target_day %RH",
        "target_night %RH",
        "hysteresis_day %RH",
        "hysteresis_night %RH",
      ],
      ["horario", "day_start HH:MM", "day_end HH:MM"],
    ],
  ],
  [
    "free_cooling",
    "SIMPLE",
    [
      ["setpoint", "target °C", "hysteresis °C"],
      ["seguridad", "diff_inside_outside °C"],
    ],
  ],
])("asks for what a %s thermostat needs (%s)", (subtype, mode, groups) => {
  expect(shown("logic.thermostat", subtype, mode)).toEqual(groups)
})

it("sets day and night alike in the fan's simple fields", () => {
  // No mode is passed, so SIMPLE applies and the day hours are missing. The groups come in the
  // order of FIELD_GROUPS, not in that of the fan's rows.
  const simple = fieldGroups("logic.fan")
  expect(simple.map(({ group }) => group)).toEqual(["temperatura", "humedad", "velocidad"])
  expect(simple[0]?.fields[0]).toMatchObject({ writes: ["active_temp_set", "idle_temp_set"] })
  const separate = fieldGroups("logic.fan", undefined, "DIA_NOCHE")[0]?.fields
  expect(separate?.map(({ writes }) => writes)).toContainEqual(["idle_temp_set"])
})

it("has a text for everything that the table names", () => {
  // Walks the dotted key from a root that holds the file under logic. A missing step gives
  // undefined instead of throwing, so the key ends up in the list of failures.
  const textAt = (path: string) =>
    path.split(".").reduce<unknown>((at, name) => (at as Record<string, unknown>)?.[name], {
      logic: english,
    })
  // Each function in the palette needs an entry in the field table: without one, taking the
  // description out of undefined throws here.
  const metas = paletteItems(CAPABILITIES).map(({ capabilityId }) => fieldMetaOf(capabilityId)!)
  const keys = metas.flatMap(({ description, modes = [], controls }) => [
    description,
    ...modes.map(({ label }) => label),
    ...controls.flatMap(({ label, help }) => [label, help]),
  ])
  keys.push(...FIELD_GROUPS.map(([, name]) => `logic.field_meta.groups.${name}`))
  // Comparing with an empty list makes a failure name the keys that have no text.
  expect(keys.filter((key) => typeof textAt(key) !== "string")).toEqual([])
})

it("offers only what the service can run", () => {
  expect(paletteItems([])).toEqual([])
  expect(paletteItems(CAPABILITIES.filter(({ id }) => id === "logic.delay"))).toEqual([
    expect.objectContaining({ key: "logic.delay:on_pull", name: "On Pull Delay" }),
    expect.objectContaining({ key: "logic.delay:off_fall", name: "Off Fall Delay" }),
  ])
})

it("falls back to the schema for an unknown function", () => {
  // The first two are on the list of keys that are never offered, so only wait_time is left, with
  // its underscore turned into a space.
  const properties = { device_id: {}, subtype: {}, wait_time: {} }
  expect(schemaFallbackFields({ properties }, "logic.new")).toEqual([
    { key: "wait_time", label: "wait time", writes: ["wait_time"] },
  ])
})

/**
 * Can stand below its uses because the tests run after the whole module has loaded. Using it
 * directly in an it.each table above would throw.
 */
const CAPABILITIES = [
  "logic.thermostat",
  "logic.delay",
  "logic.compare",
  "logic.gate",
  "logic.fan",
  "logic.lighting",
  "logic.co2_controller",
  "logic.speed_controller",
  "logic.changer",
  "notification.event",
  "notification.create",
  "schedule.window",
  "schedule.impulse",
].map((id) => ({ id, kind: "condition", port_types: {}, json_schema: {} }))
