export type TriggerDomain = "telemetry" | "co2" | "light" | "fan" | "general" | "exits"

export interface TriggerRecord {
  /** The kind, a colon and a name: unique within the device. */
  subref: string
  kind: "alarm" | "anomaly" | "control" | "condition"
  domain?: TriggerDomain | null
  display_name: string
  behavior: boolean
  /** The notification groups that are told; screens show and change the first. */
  masters: { tag_id: string; slug: string }[]
  active: boolean
  eval_config: EvalConfig
}

export type ExpectedState = "auto" | "manual_on" | "manual_off"

export interface EvalConfig {
  expected_state?: ExpectedState
  [member: string]: unknown
}

export interface TriggerUpdate {
  master_slug: string | null
  active: boolean
  eval_config: EvalConfig
}

/** Tags of this category are the groups that can be notified. */
export const NOTIFY_TAG_CATEGORY = "notificacion"

const CONTROL_DOMAINS = ["co2", "light", "fan", "general", "exits"] as const

const DOMAIN_BY_OUTPUT = new Map<string, TriggerDomain>([
  ["output:e1", "exits"],
  ["output:e2", "exits"],
  ["output:e3", "exits"],
  ["output:e4", "exits"],
  ["output:fan_in", "fan"],
  ["output:fan_out", "fan"],
  ["output:light", "light"],
  ["output:co2_valve", "co2"],
])

function subrefDomain(subref: string): TriggerDomain | undefined {
  return subref.startsWith("alarm:") ? "telemetry" : DOMAIN_BY_OUTPUT.get(subref)
}

function triggerDomain(row: TriggerRecord): TriggerDomain | undefined {
  return row.domain || subrefDomain(row.subref)
}

export function groupTriggersByDomain(rows: readonly TriggerRecord[]) {
  return CONTROL_DOMAINS.map((domain) => ({
    domain,
    rows: rows.filter((row) => triggerDomain(row) === domain),
  })).filter((group) => group.rows.length > 0)
}

/** The whole update that leaves the trigger as it is; an update always carries every member. */
export function currentUpdate(row: TriggerRecord | undefined): TriggerUpdate {
  return {
    master_slug: row?.masters?.[0]?.slug ?? null,
    active: row?.active ?? true,
    eval_config: row?.eval_config ?? {},
  }
}

export function applyTriggerUpdate(
  rows: readonly TriggerRecord[],
  subref: string,
  { master_slug: slug, active, eval_config }: TriggerUpdate,
): TriggerRecord[] {
  return rows.map((row) => {
    if (row.subref !== subref) return row
    const masters = slug ? [{ tag_id: row.masters?.[0]?.tag_id ?? slug, slug }] : []
    return { ...row, active, eval_config, masters }
  })
}
