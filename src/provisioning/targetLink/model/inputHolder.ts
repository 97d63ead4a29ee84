/*
 * Holds the one snapshot the scene currently works from and judges each candidate for replacing
 * it. An offer is validated first, then checked against session, revision and devices already
 * left; only an accepted one changes the state.
 */
import type { TargetLinkSnapshot } from "./snapshot"
import { acceptSnapshot } from "./validate"

type Update =
  | { kind: "refused"; reason: string }
  | { kind: "accepted"; input: TargetLinkSnapshot; restart: boolean }

/** Decides which snapshots the scene takes, and which begin its story anew. */
export function createInputHolder(first: TargetLinkSnapshot) {
  let current = first
  const retired = new Set<string>()

  function refusalOf(next: TargetLinkSnapshot): string | null {
    if (next.sessionId !== current.sessionId) return "another session"
    if (next.revision <= current.revision) return `revision ${next.revision} isn't newer`
    return next.device && retired.has(next.device.id) ? "a device the scene has left" : null
  }

  return {
    current: () => current,
    offer(value: unknown, reset: boolean): Update {
      const next = acceptSnapshot(value)
      if ("reason" in next) return { kind: "refused", reason: next.reason }
      // A reset skips these checks, so it may bring another session or an older revision, but
      // validation still applies.
      const reason = reset ? null : refusalOf(next)
      if (reason) return { kind: "refused", reason }

      const restart =
        reset ||
        next.device?.id !== current.device?.id ||
        (next.phase === "identification" && current.phase !== "identification")
      // Going from no device to A restarts but retires nothing; going on to B retires A, and later
      // snapshots with A are refused until a reset.
      if (reset) retired.clear()
      else if (restart && current.device) retired.add(current.device.id)
      current = next
      return { kind: "accepted", input: next, restart }
    },
  }
}
