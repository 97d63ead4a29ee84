import { ms } from "./figure"

const TURNS = 30_000_000
const TRIES = 5

/** How long one and the same sum takes here, several times over. */
export function timeSums(): number[] {
  return Array.from({ length: TRIES }, () => {
    const start = performance.now()
    let sum = 0
    for (let turn = 0; turn < TURNS; turn++) sum += turn % 7
    return sum > 0 ? performance.now() - start : Number.NaN
  })
}

/** A busy machine makes every figure worse, and nothing else in the table tells. */
export function describeMachine(sums: number[]): string {
  const [quickest, slowest] = [Math.min(...sums), Math.max(...sums)]
  return `The same sum took ${ms(quickest)} to ${ms(slowest)} meanwhile: the figures swing as much.`
}
