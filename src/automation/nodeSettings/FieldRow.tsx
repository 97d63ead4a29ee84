import type { SettingProperty, SettingsSchema } from "@/automation/flows"
import type { SettingsField } from "@/automation/functions"
import { tKey, useTranslation } from "@/i18n"
import { TagSelector } from "./TagSelector"
import { TimeRangeList } from "./TimeRangeList"
import { TypedField } from "./TypedField"

interface FieldRowProps {
  field: SettingsField
  schema: SettingsSchema
  values: Record<string, unknown>
  onChange: (key: string, value: unknown) => void
}

/** What every kind of field gets. */
export interface FieldProps {
  name: string
  label: string
  help?: string
  value: unknown
  onChange: (value: unknown) => void
}

export function FieldRow({ field, schema, values, onChange }: FieldRowProps) {
  const { t } = useTranslation()
  const property: SettingProperty = schema.properties?.[field.key] ?? {}
  const shared: FieldProps = {
    name: field.key,
    label: t(tKey(field.label)),
    help: field.help && t(tKey(field.help)),
    value: values[field.key],
    onChange(value) {
      for (const key of field.writes) onChange(key, value)
    },
  }
  if (property.type === "object") return <TagSelector {...shared} />
  if (property.type === "array") return <TimeRangeList {...shared} />
  return <TypedField {...shared} property={property} unit={field.unit} />
}
