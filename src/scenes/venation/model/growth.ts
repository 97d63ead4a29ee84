// Seconds: the leaf grows, stays, recedes and leaves the surface empty for a while.
const GROWN = 140
const RECEDING = 260
const GONE = 380
const CYCLE = 420

const within = (value: number) => Math.min(1, Math.max(0, value))

/** How much of the leaf is there, from 0 to 1. */
export function venationCycleProgress(seconds: number): number {
  const time = seconds % CYCLE
  if (time < GROWN) return ease(time / GROWN)
  if (time < RECEDING) return 1
  return ease(1 - (time - RECEDING) / (GONE - RECEDING))
}

/** A growth that hesitates now and then, as living things do. */
function ease(share: number): number {
  if (share <= 0) return 0
  if (share >= 1) return 1
  const wobble =
    0.1 * Math.sin(2 * Math.PI * 1.5 * share) + 0.06 * Math.sin(2 * Math.PI * 4.3 * share)
  return within(share * share * (3 - 2 * share) + wobble * 4 * share * (1 - share))
}

export type VeinLevel = "midrib" | "secondary" | "crossLink"

export function venationLevelReveal(growth: number, level: VeinLevel): number {
  if (level === "midrib") return Math.min(1, growth / 0.3)
  return within(level === "secondary" ? (growth - 0.2) / 0.4 : (growth - 0.5) / 0.3)
}
