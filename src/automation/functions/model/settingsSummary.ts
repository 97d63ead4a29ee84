import { type LogicEdge, type LogicNode, portLabel, resolvePort } from "@/automation/flows"
import { i18n, type Translate, tKey } from "@/i18n"
import { fieldGroups, schemaFallbackFields } from "./fields"
import { fieldMetaOf } from "./fieldTable"

function written(value: unknown, t: Translate): string {
  if (typeof value === "boolean") return t(value ? "common.on" : "common.off")
  if (typeof value === "number") return value.toLocaleString(i18n.language)
  if (Array.isArray(value)) return value.filter(Boolean).join(", ")
  // People are chosen by their tags.
  if (typeof value === "object" && value && "any_of" in value) return written(value.any_of, t)
  return String(value ?? "")
}

export interface SettingsSummary {
  id: string
  name: string
  /** All that it goes by, entered or not. */
  values: { label: string; value: string }[]
  /** Its inputs that nothing is wired to. */
  silent: string[]
}

export function settingsSummary(
  { id, data }: LogicNode,
  edges: readonly LogicEdge[],
  t: Translate,
): SettingsSummary {
  const { label, capability_id, settings, json_schema, io } = data
  const properties = json_schema.properties ?? {}
  const applied = (key: string) => {
    const entered = settings[key]
    const isEmpty = entered === undefined || entered === null || entered === ""
    return written(isEmpty ? properties[key]?.default : entered, t)
  }

  const fields = fieldMetaOf(capability_id)
    ? fieldGroups(capability_id, settings.subtype, settings._mode).flatMap((group) => group.fields)
    : schemaFallbackFields(json_schema, capability_id)
  const values = fields
    .filter(({ key }) => key in properties)
    .map((field) => {
      // A field that sets day and night alike can stand for two values until it is used.
      const value = [...new Set(field.writes.map(applied))].join(" / ") || "—"
      const unit = field.unit && !field.unit.startsWith("HH:MM") ? `\u00a0${field.unit}` : ""
      return { label: t(tKey(field.label)), value: `${value}${unit}` }
    })

  const isWired = (port: string) =>
    edges.some((edge) => edge.target === id && resolvePort(data, edge.targetHandle, "in") === port)
  const silent = io.inputs
    // Only free cooling asks how warm it is outside.
    .filter((port) => port.id !== "outside" || settings.subtype === "free_cooling")
    .filter((port) => !isWired(port.id))
    .map((port) => portLabel(capability_id, port.id, settings.subtype, "in", t))
  return { id, name: label, values, silent }
}
