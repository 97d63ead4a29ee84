/**
 * Holds the rules for moving a module from one state to the next. An install goes through the
 * chain one step at a time, while errors and removal have rules of their own, which isAllowed
 * checks first. The order of this list is therefore part of the logic.
 */
const LIFECYCLE_CHAIN = [
  "NOT_INSTALLED",
  "DOWNLOADING",
  "VERIFYING",
  "INSTALLED_INACTIVE",
  "ACTIVATING",
  "ACTIVE",
] as const

export type ModuleLifecycle = (typeof LIFECYCLE_CHAIN)[number] | "ERROR" | "UNINSTALLING"

const UNINSTALLABLE_FROM: readonly ModuleLifecycle[] = [
  "NOT_INSTALLED",
  "INSTALLED_INACTIVE",
  "ACTIVE",
  "ERROR",
]

type Transition = { ok: true; state: ModuleLifecycle } | { ok: false; detail: string }

export function checkLifecycleTransition(from: ModuleLifecycle, to: ModuleLifecycle): Transition {
  return isAllowed(from, to)
    ? { ok: true, state: to }
    : { ok: false, detail: `transicion invalida: ${from} -> ${to}` }
}

function isAllowed(from: ModuleLifecycle, to: ModuleLifecycle): boolean {
  if (to === "ERROR") return true
  if (to === "UNINSTALLING") return UNINSTALLABLE_FROM.includes(from)
  if (from === "UNINSTALLING") return to === "NOT_INSTALLED" || to === "ACTIVE"
  const place = (LIFECYCLE_CHAIN as readonly ModuleLifecycle[]).indexOf(from)
  // ERROR isn't in the chain, so its place is -1; without the first test, place + 1 would be 0 and
  // ERROR -> NOT_INSTALLED would pass. From DOWNLOADING, at 1, the way leads to VERIFYING, at 2.
  return place >= 0 && LIFECYCLE_CHAIN[place + 1] === to
}

export const isInstalling = (lifecycle: ModuleLifecycle) =>
  ["DOWNLOADING", "VERIFYING", "ACTIVATING"].includes(lifecycle)
