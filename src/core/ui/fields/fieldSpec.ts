import { z } from "zod"

export type NumberFieldSpec = {
  type: "number"
  min: number
  max: number
  step: number
  default: number
}
export type BooleanFieldSpec = { type: "boolean"; default: boolean }
export type SelectFieldSpec<Option extends string = string> = {
  type: "select"
  options: readonly Option[]
  default: Option
}
export type FieldSpec = NumberFieldSpec | BooleanFieldSpec | SelectFieldSpec
export type FieldSpecMap = Readonly<Record<string, FieldSpec>>

export type FieldSpecValue<Spec extends FieldSpec> = Spec extends { type: "number" }
  ? number
  : Spec extends { type: "boolean" }
    ? boolean
    : Spec extends { options: readonly (infer Option)[] }
      ? Option
      : never

export type FieldSpecValues<Specs extends FieldSpecMap> = {
  -readonly [Key in keyof Specs]: FieldSpecValue<Specs[Key]>
}

type FieldSpecShape<Specs extends FieldSpecMap> = {
  -readonly [Key in keyof Specs]: z.ZodType<FieldSpecValue<Specs[Key]>>
}

export function buildFieldSpecSchema<const Specs extends FieldSpecMap>(
  specs: Specs,
): z.ZodObject<FieldSpecShape<Specs>> {
  const shape = Object.fromEntries(Object.entries(specs).map(([key, spec]) => [key, rule(spec)]))
  return z.object(shape) as unknown as z.ZodObject<FieldSpecShape<Specs>>
}

function rule(spec: FieldSpec): z.ZodType {
  if (spec.type === "number") return z.number().min(spec.min).max(spec.max)
  if (spec.type === "boolean") return z.boolean()
  return z.enum(spec.options as readonly [string, ...string[]])
}

export function fieldSpecDefaults<const Specs extends FieldSpecMap>(
  specs: Specs,
): FieldSpecValues<Specs> {
  const defaults = Object.entries(specs).map(([key, spec]) => [key, spec.default])
  return Object.fromEntries(defaults) as FieldSpecValues<Specs>
}

export function fieldSpecKeys<Specs extends FieldSpecMap>(specs: Specs): (keyof Specs & string)[] {
  return Object.keys(specs)
}
