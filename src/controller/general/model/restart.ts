export type RestartPhase = "idle" | "sending" | "waiting-offline" | "waiting-online"

const RESTART_TIMEOUT_SECONDS = 90
const SETTLING_SECONDS = 5

export interface Restart {
  phase: RestartPhase
  /** Milliseconds at which the phase began, by a clock that nobody sets. */
  since: number
}

export type RestartOutcome = "complete" | "timeout"

/** What the controller's presence and the time make of a restart. */
export function nextRestart(
  restart: Restart,
  online: boolean,
  now: number,
): { restart: Restart; outcome?: RestartOutcome } {
  const { phase, since } = restart
  if (phase === "idle") return { restart }
  const idle: Restart = { phase: "idle", since: now }
  if (phase !== "waiting-online" && !online) {
    return { restart: { phase: "waiting-online", since: now } }
  }
  const seconds = (now - since) / 1000
  // Just after the reboot a last message of before may still arrive.
  if (phase === "waiting-online" && online && seconds > SETTLING_SECONDS) {
    return { restart: idle, outcome: "complete" }
  }
  if (seconds >= RESTART_TIMEOUT_SECONDS) return { restart: idle, outcome: "timeout" }
  return { restart }
}
