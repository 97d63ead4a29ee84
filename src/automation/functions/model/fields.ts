import type { SettingsSchema } from "@/automation/flows"
import {
  FIELD_GROUPS,
  type FieldControl,
  type FieldGroupId,
  fieldMetaOf,
  fieldModesOf,
  hiddenKeysOf,
} from "./fieldTable"

/** One line of the settings form. Labels are text keys, or texts where no table knows the key. */
export interface SettingsField {
  key: string
  label: string
  /** The settings that every edit goes to. */
  writes: string[]
  unit?: string
  help?: string
}

export interface FieldGroup {
  group: FieldGroupId
  fields: SettingsField[]
}

function visibleControls(capabilityId: string, subtype: unknown, mode: unknown): FieldControl[] {
  const active = mode ?? fieldModesOf(capabilityId)[0]?.id
  return (fieldMetaOf(capabilityId)?.controls ?? []).filter(
    (control) =>
      (!control.onlyForSubtype || control.onlyForSubtype.some((one) => one === subtype)) &&
      (!active || !control.mode || control.mode === active),
  )
}

function fieldUnit(
  capabilityId: string,
  control: FieldControl,
  subtype: unknown,
): string | undefined {
  const keepsHumidity =
    capabilityId === "logic.thermostat" &&
    ["humidifier", "dehumidifier"].some((one) => one === subtype)
  return keepsHumidity && control.group === "setpoint" ? "%RH" : control.unit
}

/** Variant and mode come as the settings hold them. */
export function fieldGroups(capabilityId: string, subtype?: unknown, mode?: unknown): FieldGroup[] {
  const controls = visibleControls(capabilityId, subtype, mode)
  return FIELD_GROUPS.map(([group]) => ({
    group,
    fields: controls
      .filter((control) => control.group === group)
      .map((control) => ({
        key: control.reads,
        label: control.label,
        unit: fieldUnit(capabilityId, control, subtype),
        help: control.help,
        writes: control.writes,
      })),
  })).filter(({ fields }) => fields.length > 0)
}

const NEVER_OFFERED = ["device_id", "entity_key", "channel", "metric", "subtype"]

/** For functions that the field table doesn't know yet. */
export function schemaFallbackFields(
  schema: SettingsSchema | undefined,
  capabilityId = "",
): SettingsField[] {
  const left = [...NEVER_OFFERED, ...hiddenKeysOf(capabilityId)]
  return Object.keys(schema?.properties ?? {})
    .filter((key) => !left.includes(key))
    .map((key) => ({ key, label: key.replaceAll("_", " "), writes: [key] }))
}
