/*
 * Turns field specs and a card's inputs into props for single fields, with a setting's key already
 * bound into its onChange.
 */
import type { FieldSpec, FieldSpecMap, FieldSpecValues } from "@/core/ui"
import type { SettingsCardInputs } from "./useSettingsForm"

type NumberFieldSpec = Extract<FieldSpec, { type: "number" }>

/**
 * Maps each key to itself or to never and then reads the union, from which never drops out. So
 * `numeric` takes no key of a boolean spec, and `toggle` none of a number.
 */
type KeysOf<Specs extends FieldSpecMap, Type extends string> = {
  [Key in keyof Specs & string]: Specs[Key] extends { type: Type } ? Key : never
}[keyof Specs & string]

/** Ties a card's fields and switches to their settings, with the bounds of their specs. */
export function bindFields<Specs extends FieldSpecMap>(
  specs: Specs,
  { values, onChange, disabled }: SettingsCardInputs<FieldSpecValues<Specs>>,
) {
  type Values = FieldSpecValues<Specs>
  return {
    numeric(key: KeysOf<Specs, "number">) {
      // KeysOf has already limited the key to number specs, but the compiler can't conclude that
      // for a generic map.
      const { min, max, step } = specs[key] as unknown as NumberFieldSpec
      return {
        name: key,
        value: values[key] as number | undefined,
        onChange: (value: number) => onChange(key, value as Values[typeof key]),
        disabled,
        min,
        max,
        step,
      }
    },
    toggle(key: KeysOf<Specs, "boolean">) {
      return {
        name: key,
        checked: values[key] as boolean | undefined,
        onChange: (next: boolean) => onChange(key, next as Values[typeof key]),
        disabled,
      }
    },
  }
}
