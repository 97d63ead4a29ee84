/**
 * One row of the benchmark table, with its value already formatted by the helpers below.
 */
export interface Figure {
  name: string
  value: string
  aim: string
}

export const ms = (value: number) => `${value < 10 ? value.toFixed(1) : Math.round(value)} ms`
export const seconds = (value: number) => `${(value / 1000).toFixed(1)} s`
export const kB = (bytes: number) => `${Math.round(bytes / 1000)} kB`
export const MB = (bytes: number) => `${(bytes / 1_000_000).toFixed(1)} MB`

/**
 * Sorts a copy. An even count takes the upper middle, 3 for [1, 2, 3, 4], and an empty list gives
 * NaN.
 */
export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN
}

export function printTable(figures: Figure[]): void {
  for (const { name, value, aim } of figures) {
    console.log(`${name.padEnd(54)} ${value.padStart(18)}   ${aim}`)
  }
}
