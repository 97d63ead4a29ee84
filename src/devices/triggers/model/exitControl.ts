/*
 * Works out which exit a manual control belongs to, which state a notice expects, and whether the
 * exit is in that state now. `exitGuard` names the first thing that stands in the way, so a caller
 * can say what to change.
 */
import type { EvalConfig, ExpectedState } from "./trigger"

export type ExitBlock = "need_manual" | "need_on" | "need_off" | "need_auto"

export type ExitGuard = { allowed: true } | { allowed: false; block: ExitBlock }

/**
 * "control:e2_manual" gives 2; "control:e5_manual" gives undefined, as the exits end at 4.
 */
export function exitOfManualControl(subref: string): 1 | 2 | 3 | 4 | undefined {
  const exit = /^control:e([1-4])_manual$/.exec(subref)?.[1]
  return exit ? (Number(exit) as 1 | 2 | 3 | 4) : undefined
}

export function expectedState(config: EvalConfig | undefined): ExpectedState {
  return config?.expected_state ?? "auto"
}

export function withExpectedState(
  config: EvalConfig | undefined,
  expected_state: ExpectedState,
): EvalConfig {
  return { ...config, expected_state }
}

/** A notice may be switched on only while the exit is in the state that the notice guards. */
export function exitGuard(
  expected: ExpectedState,
  outputOn: boolean | null | undefined,
  manualEnabled: boolean | null | undefined,
): ExitGuard {
  const blocked = (block: ExitBlock): ExitGuard => ({ allowed: false, block })
  if (expected === "manual_on" || expected === "manual_off") {
    // Checked before the output, so with manual off the answer is "need_manual" whatever the
    // output does.
    if (manualEnabled !== true) return blocked("need_manual")
    const wanted = expected === "manual_on"
    // An unknown output equals neither true nor false, so it blocks as well.
    if (outputOn === wanted) return { allowed: true }
    return blocked(wanted ? "need_on" : "need_off")
  }
  return manualEnabled === false ? { allowed: true } : blocked("need_auto")
}

/** Neither the manual flag nor, where it matters, the output is known. */
export function isExitStateUnknown(
  expected: ExpectedState,
  outputOn: boolean | null | undefined,
  manualEnabled: boolean | null | undefined,
): boolean {
  // With manual known to be off the output doesn't matter, because `exitGuard` then decides
  // without it.
  if (manualEnabled == null) return true
  return manualEnabled && expected !== "auto" && outputOn == null
}
