/** Not a number while there is no reading: a 0 would look like one. */
export function gaugeNumber(value: unknown): number {
  if (value == null) return Number.NaN
  return typeof value === "number" ? value : Number(value) || 0
}

export function gaugeFraction(value: number, min: number, max: number): number {
  if (max === min) return value >= max ? 1 : 0
  return Math.min(1, Math.max(0, (value - min) / (max - min)))
}
