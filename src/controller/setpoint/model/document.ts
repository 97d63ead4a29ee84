import { z } from "zod"

export type SetpointValue = number | boolean | string

export type SetpointPatch = Record<string, SetpointValue>

export type Targets = Record<string, SetpointValue | null>

export interface SetpointDocument {
  /** What was last asked for through the service. */
  targets: Targets
  /** What the controller itself last reported. */
  reported_targets?: Record<string, SetpointValue | null>
}

const isValue = (value: unknown) =>
  value === null || ["number", "boolean", "string"].includes(typeof value)

const values = z
  .record(z.string(), z.unknown())
  .transform(
    (read) =>
      Object.fromEntries(
        Object.entries(read).filter(([, value]) => isValue(value)),
      ) as SetpointDocument["targets"],
  )

const setpointDocument = z.looseObject({
  targets: values.catch({}),
  reported_targets: values.optional().catch(undefined),
})

/** A setting that can't be read counts as unknown; an answer that is something else fails. */
export const toSetpointDocument = (answer: unknown): SetpointDocument =>
  setpointDocument.parse(answer)

const sentCommands = z.object({ command_ids: z.array(z.string()) })

/** The commands that the service sent for a request; none where it doesn't say. */
export const commandIdsOf = (answer: unknown): string[] =>
  sentCommands.safeParse(answer).data?.command_ids ?? []

interface SliceSchema {
  safeParse(value: unknown): {
    success: boolean
    error?: { issues: readonly { path: readonly PropertyKey[] }[] }
  }
}

/**
 * The reported values of `keys` that are known and valid. A key that is missing here is unknown:
 * a default in its place could be mistaken for what the controller does.
 */
export function receivedSlice(
  document: SetpointDocument | undefined,
  keys: readonly string[],
  schema?: SliceSchema,
): SetpointPatch {
  const reported = document?.reported_targets
  if (!reported) return {}
  const slice: SetpointPatch = {}
  for (const key of keys) {
    const value = reported[key]
    if (value === undefined || value === null) continue
    if (typeof value === "number" && !Number.isFinite(value)) continue
    slice[key] = value
  }
  const checked = schema?.safeParse(slice)
  for (const { path } of checked?.error?.issues ?? []) {
    const key = path[0]
    if (typeof key !== "string") return {}
    delete slice[key]
  }
  return slice
}

const isKnown = (value: unknown) => value !== undefined && value !== null

/** Whether a value was asked for that the controller doesn't report; an unknown one is no answer. */
export function hasOtherTargets(document: SetpointDocument, keys: readonly string[]): boolean {
  const { targets, reported_targets: reported } = document
  return keys.some((key) => {
    const [wanted, known] = [targets?.[key], reported?.[key]]
    return isKnown(wanted) && isKnown(known) && wanted !== known
  })
}
