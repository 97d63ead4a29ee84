/*
 * Checks an unknown value against the snapshot's schema and gives back a frozen copy, or a Refusal
 * with the first thing wrong. Zod builds new objects while it parses, so freezing them leaves the
 * host's own snapshot alone. Members that the schema doesn't list are dropped, which is why a
 * caller can test for "reason" to tell the two results apart.
 */
import * as z from "zod"
import {
  CONFIRMATIONS,
  INTERRUPTED_PHASES,
  PHASES,
  SCENE_FORMS,
  type TargetLinkSnapshot,
} from "./snapshot"

const id = z.string().min(1)

/**
 * Ids must differ within a list: two options with the id "n" make a set of 1 against a length of 2
 * and are refused. An empty list passes.
 */
const options = z
  .array(z.object({ id, label: z.string(), passwordRequired: z.boolean().optional() }))
  .refine((list) => new Set(list.map((option) => option.id)).size === list.length)

const snapshot = z
  .object({
    sessionId: id,
    revision: z.int().min(0),
    device: z.object({ id, label: z.string(), visual: z.literal("velkor") }).nullish(),
    phase: z.enum(PHASES),
    confirmed: z.record(z.enum(CONFIRMATIONS), z.boolean()),
    data: z.object({
      entryImageUrl: z.string(),
      networks: options,
      areas: options,
      labels: options,
      allowSkipArea: z.boolean(),
      allowSkipNotifications: z.boolean(),
    }),
    locale: z.string(),
    codeEntryMode: z.enum(["inline", "host"]).optional(),
    reducedMotion: z.boolean(),
    canCancel: z.boolean().optional(),
    scene: z.enum(["classic", "studio"]).optional(),
    appearance: z.enum(["light", "dark"]).optional(),
    messages: z.record(z.string(), z.string()).optional(),
    interruption: z
      .object({
        kind: z.enum(["failure", "cancel"]),
        phase: z.enum(INTERRUPTED_PHASES),
        message: z.string(),
        canRetry: z.boolean(),
      })
      .nullish(),
    formError: z.object({ form: z.enum(SCENE_FORMS), message: z.string() }).nullish(),
  })
  .refine(
    ({ phase, device, confirmed }) =>
      phase === "identification" || (device && confirmed.identified),
  )
  .refine(({ phase, confirmed }) => phase !== "added" || confirmed.added)

export interface Refusal {
  /** Which member, and what is wrong with it. */
  reason: string
}

/** A copy of its own that nobody can change, or why the snapshot can't be shown. */
export function acceptSnapshot(value: unknown): Readonly<TargetLinkSnapshot> | Refusal {
  const { data, error } = snapshot.safeParse(value)
  if (data) return deepFreeze(data)
  const issue = error?.issues[0]
  // A nested path is joined, as in "data.networks"; the checks on the whole snapshot have an empty
  // path, so "snapshot" takes its place.
  return { reason: `${issue?.path.join(".") || "snapshot"}: ${issue?.message}` }
}

function deepFreeze<Value>(value: Value): Value {
  // Null has the type "object" too, hence the first test.
  if (value && typeof value === "object") Object.values(value).forEach(deepFreeze)
  return Object.freeze(value)
}
