import { useId } from "react"
import type { SettingProperty } from "@/automation/flows"
import { Input, Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from "@/core/ui"
import { FieldFrame } from "./FieldFrame"
import type { FieldProps } from "./FieldRow"

interface TypedFieldProps extends FieldProps {
  property: SettingProperty
  unit?: string
}

const isNumeric = ({ type }: SettingProperty) => type === "number" || type === "integer"

function suffixOf(property: SettingProperty, unit?: string): string {
  if (unit) return ` (${unit})`
  const { minimum, maximum } = property
  if (!isNumeric(property) || (minimum === undefined && maximum === undefined)) return ""
  return ` (${minimum ?? ""}…${maximum ?? ""})`
}

function placeholderOf(property: SettingProperty, unit?: string) {
  if (unit === "HH:MM" || unit === "HH:MM:SS") return unit
  if (property.pattern?.includes(":")) return "HH:MM:SS"
  // What applies while nothing is entered.
  return isNumeric(property) && property.default !== undefined
    ? String(property.default)
    : undefined
}

export function TypedField({ property, unit, value, onChange, ...field }: TypedFieldProps) {
  const id = useId()
  const testId = `logic-field-${field.name}`
  const frame = { ...field, controlId: id }

  if (property.type === "boolean") {
    return (
      <FieldFrame {...frame} inline>
        <label htmlFor={id} className="-my-2.5 -mr-3 flex size-11 items-center justify-center">
          <input
            id={id}
            type="checkbox"
            data-testid={testId}
            className="size-5 accent-primary"
            checked={Boolean(value ?? property.default)}
            onChange={(event) => onChange(event.target.checked)}
          />
        </label>
      </FieldFrame>
    )
  }
  if (property.enum?.length) {
    return (
      <FieldFrame {...frame}>
        <Select
          value={String(value ?? property.default ?? property.enum[0])}
          onValueChange={onChange}
        >
          <SelectTrigger id={id} data-testid={testId}>
            <SelectValue />
          </SelectTrigger>
          <SelectContent>
            {property.enum.map(String).map((option) => (
              <SelectItem key={option} value={option}>
                {option}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </FieldFrame>
    )
  }
  const numeric = isNumeric(property)
  return (
    <FieldFrame {...frame} label={`${field.label}${suffixOf(property, unit)}`}>
      <Input
        id={id}
        data-testid={testId}
        autoComplete="off"
        placeholder={placeholderOf(property, unit)}
        // As a number: compared as text, "1.0" on the way to "1.05" would be put back to "1".
        value={typeof value === "number" ? value : String(value ?? "")}
        {...(numeric
          ? { type: "number", step: "any", min: property.minimum, max: property.maximum }
          : { type: "text" })}
        onChange={({ target }) => {
          if (!numeric) onChange(target.value)
          else onChange(target.value === "" ? null : Number(target.value))
        }}
      />
    </FieldFrame>
  )
}
