import type { AreasStatus } from "../status"

const SCHEMA_TOO_NEW = {
  titleKey: "areas.blocked_schema_title",
  bodyKey: "areas.blocked_schema_body",
  actionKey: "areas.blocked_check_update",
  action: "update",
} as const

const OPENING_FAILED = {
  titleKey: "areas.blocked_error_title",
  bodyKey: "areas.blocked_error_body",
  actionKey: "areas.blocked_retry",
  action: "retry",
} as const

const WITHOUT_PLUGIN = { ...SCHEMA_TOO_NEW, bodyKey: "areas.unavailable_no_plugin" } as const

export type AreasBanner = typeof SCHEMA_TOO_NEW | typeof OPENING_FAILED | typeof WITHOUT_PLUGIN

export function areasBannerFor(status: AreasStatus): AreasBanner | null {
  if (status.kind === "blocked") {
    return status.reason === "schema-too-new" ? SCHEMA_TOO_NEW : OPENING_FAILED
  }
  if (status.kind === "unavailable" && status.reasonKey === "areas.unavailable_no_plugin") {
    return WITHOUT_PLUGIN
  }
  return null
}
