import { z } from "zod"
import { readableList } from "@/core/answers"

export type TriggerDomain = "telemetry" | "co2" | "light" | "fan" | "general" | "exits"

export type ExpectedState = "auto" | "manual_on" | "manual_off"

export interface EvalConfig {
  expected_state?: ExpectedState
  [member: string]: unknown
}

// It goes back to the service with every change, so whatever it holds is kept.
const evalConfig: z.ZodType<EvalConfig> = z.looseObject({})

export const triggerRecord = z
  .object({
    /** The kind, a colon and a name: unique within the device. */
    subref: z.string(),
    /** Carried, like `behavior`, and not interpreted. */
    kind: z.unknown(),
    domain: z.string().nullish().catch(null),
    display_name: z.string().catch(""),
    behavior: z.unknown(),
    /** The notification groups that are told; screens show and change the first. */
    masters: readableList(z.object({ tag_id: z.string(), slug: z.string() })).catch([]),
    active: z.boolean(),
    eval_config: evalConfig.catch({}),
  })
  .transform((row) => ({ ...row, display_name: row.display_name || row.subref }))

export type TriggerRecord = z.infer<typeof triggerRecord>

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

function triggerDomain(row: TriggerRecord): string | undefined {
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
