import { plainNumber } from "@/i18n"

export interface NumericBounds {
  min?: number
  max?: number
  step?: number
  /** Rounds to the step and clamps into the bounds, instead of refusing. */
  normalizeOnBlur?: boolean
}

/** The whole range is at or below zero: a fixed minus sign is shown and the magnitude is typed. */
export const isNegativeOnly = ({ min, max }: NumericBounds) =>
  min !== undefined && min < 0 && max !== undefined && max <= 0

export function formatFieldValue(value: number | null | undefined, bounds: NumericBounds): string {
  if (value === undefined || value === null) return ""
  return String(isNegativeOnly(bounds) ? Math.abs(value) : value)
}

/** What the field takes, in the form in which it is typed: "0 – 100", or "10, 10.5 … 40". */
export function rangeText(bounds: NumericBounds): string | undefined {
  const { min, max, step = 1, normalizeOnBlur } = bounds
  if (min === undefined || max === undefined) return undefined
  const [first, last] = isNegativeOnly(bounds) ? [-max || 0, -min] : [min, max]
  if (step === 1 || normalizeOnBlur) return `${first} – ${last}`
  return `${first}, ${Number((first + step).toFixed(7))} … ${last}`
}

function clampToRange(value: number, { min, max }: NumericBounds): number {
  return Math.min(max ?? value, Math.max(min ?? value, value))
}

// 0.1 steps don't add up exactly in binary: 14.3 must count as on the grid.
const GRID_TOLERANCE = 1e-7

/** The number that the text stands for, or nothing when the field can't take it. */
export function readEntry(text: string, bounds: NumericBounds): number | undefined {
  const typed = Number(plainNumber(text))
  const negative = isNegativeOnly(bounds)
  if (!Number.isFinite(typed) || (negative && typed < 0)) return undefined
  const signed = (value: number) => (negative && value !== 0 ? -value : value)
  const { min, max, step = 0, normalizeOnBlur } = bounds

  if (normalizeOnBlur) {
    const rounded = step > 0 ? Number((Math.round(typed / step) * step).toFixed(7)) : typed
    return clampToRange(signed(rounded), bounds)
  }
  const value = signed(typed)
  if (min !== undefined && value < min) return undefined
  if (max !== undefined && value > max) return undefined
  const steps = (value - (min ?? 0)) / step
  if (step > 0 && Math.abs(steps - Math.round(steps)) > GRID_TOLERANCE) return undefined
  return value
}

export function inputModeFor(bounds: NumericBounds): "numeric" | "decimal" | "text" {
  if (isNegativeOnly(bounds)) return Number.isInteger(bounds.step) ? "numeric" : "decimal"
  // The phone's number pads have no minus key.
  return (bounds.min ?? 0) < 0 ? "text" : "decimal"
}
