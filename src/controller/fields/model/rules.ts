/*
 * Completes partial edits with the values around them and checks rules that span more than one
 * field. The completing functions must run first: a patch holding one key of a pair would
 * otherwise be refused for its missing partner. The checks return nothing and report each broken
 * rule through the context.
 */
import { CO2_DISPERSAL_PAIR } from "./co2"

type Values = Readonly<Record<string, unknown>>

export interface IssueContext {
  addIssue(issue: { code: "custom"; path: string[]; message: string }): void
}

/** Completes every group of which the patch touches a key, so that rules see whole groups. */
export function fillKeyGroups(
  patch: Values,
  current: Values,
  groups: readonly (readonly string[])[],
): Record<string, unknown> {
  // The patch comes second so that its values win over the current ones.
  const merged = { ...current, ...patch }
  const filled: Record<string, unknown> = { ...patch }
  for (const group of groups) {
    if (group.some((key) => key in patch)) for (const key of group) filled[key] = merged[key]
  }
  return filled
}

export function checkOrderedPairs(
  values: Values,
  pairs: readonly (readonly [string, string])[],
  context: IssueContext,
): void {
  for (const [lower, upper] of pairs) {
    if (!(lower in values) && !(upper in values)) continue
    const [low, high] = [values[lower], values[upper]]
    if (typeof low === "number" && typeof high === "number" && low < high) continue
    context.addIssue({ code: "custom", path: [lower], message: `${lower} must be < ${upper}` })
  }
}

export function checkDispersalMinimum(values: Values, context: IssueContext): void {
  const touched = CO2_DISPERSAL_PAIR.some((key) => key in values)
  if (!touched && values.co2_mode_enabled !== true) return
  const { disperse_min: minutes, disperse_sec: seconds } = values
  // 0 min 1 s counts as 1 and passes; a half that is missing or not a number makes the whole 0,
  // which is refused.
  const lasts =
    typeof minutes === "number" && typeof seconds === "number" ? minutes * 60 + seconds : 0
  if (lasts > 0) return
  context.addIssue({
    code: "custom",
    path: ["disperse_min"],
    message: "Dispersal must be at least 00:01",
  })
}

export function completeCo2Patch(patch: Values, current: Values): Record<string, unknown> {
  const filled = fillKeyGroups(patch, current, [CO2_DISPERSAL_PAIR])
  // Turning the mode on makes checkDispersalMinimum demand a duration, so the pair goes along even
  // if untouched.
  if (patch.co2_mode_enabled !== true) return filled
  const merged = { ...current, ...patch }
  for (const key of CO2_DISPERSAL_PAIR) filled[key] = merged[key]
  return filled
}
