/*
 * Builds field specs, one helper for each kind, and fills in the `type` tag that tells the kinds
 * apart. Callers must keep the default within the range or options themselves.
 */
import type { FieldSpec } from "@/core/ui"

export type NumberFieldSpec = Extract<FieldSpec, { type: "number" }>
type BooleanFieldSpec = Extract<FieldSpec, { type: "boolean" }>
type SelectFieldSpec = Extract<FieldSpec, { type: "select" }>

export const number = (
  min: number,
  max: number,
  step: number,
  byDefault: number,
): NumberFieldSpec => ({ type: "number", min, max, step, default: byDefault })

export const flag = (byDefault = false): BooleanFieldSpec => ({
  type: "boolean",
  default: byDefault,
})

export const choice = (options: readonly string[], byDefault: string): SelectFieldSpec => ({
  type: "select",
  options,
  default: byDefault,
})
