export type PresetRefusal =
  | { kind: "report-unavailable" | "invalid" | "changed" | "name-taken" | "other" }
  | { kind: "invalid-fields"; fields: string }

const FIELDS_PREFIX = "apply_validation_failed:"

/** Why the service refused; its `detail` may be an object, which says nothing here. */
export function refusalOf(detail: unknown, status: number | undefined): PresetRefusal {
  const text = typeof detail === "string" ? detail : ""
  if (text === "preset_report_unavailable") return { kind: "report-unavailable" }
  if (text.startsWith("preset_payload_invalid")) return { kind: "invalid" }
  if (text.startsWith(FIELDS_PREFIX)) {
    return { kind: "invalid-fields", fields: text.slice(FIELDS_PREFIX.length) }
  }
  if (text === "preset_changed") return { kind: "changed" }
  return { kind: status === 409 ? "name-taken" : "other" }
}
