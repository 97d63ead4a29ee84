import type { SettingsSchema } from "@/automation/flows"
import {
  FIELD_GROUPS,
  fieldGroups,
  fieldMetaOf,
  fieldModesOf,
  schemaFallbackFields,
} from "@/automation/functions"
import { cn } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { FieldRow } from "./FieldRow"

interface SchemaFormProps {
  schema: SettingsSchema
  values: Record<string, unknown>
  capabilityId: string
  onChange: (key: string, value: unknown) => void
}

const GROUP_TEXTS = new Map<string, string>(FIELD_GROUPS)

export function SchemaForm({ schema, values, capabilityId, onChange }: SchemaFormProps) {
  const { t } = useTranslation()
  const modes = fieldModesOf(capabilityId)
  const mode = values._mode ?? modes[0]?.id
  const groups = fieldGroups(capabilityId, values.subtype, mode)
  const others = fieldMetaOf(capabilityId) ? [] : schemaFallbackFields(schema, capabilityId)
  const row = { schema, values, onChange }

  if (groups.length === 0 && modes.length === 0 && others.length === 0) {
    return (
      <p className="text-sm text-muted-foreground">
        {t("logic.node_no_params", "Este elemento no tiene parámetros configurables.")}
      </p>
    )
  }
  return (
    <div data-testid="logic-schema-form" className="space-y-6">
      {modes.length > 0 && (
        <div data-testid="logic-mode-selector" className="flex gap-1 rounded-lg bg-muted p-1">
          {modes.map(({ id, label }) => (
            <button
              key={id}
              type="button"
              data-testid={`logic-mode-${id}`}
              aria-pressed={mode === id}
              onClick={() => onChange("_mode", id)}
              className={cn(
                "min-h-11 flex-1 rounded-md px-3 text-sm font-medium text-muted-foreground",
                mode === id && "bg-card text-foreground shadow-xs",
              )}
            >
              {t(tKey(label))}
            </button>
          ))}
        </div>
      )}
      {groups.map(({ group, fields }) => (
        <section key={group} data-testid={`logic-group-${group}`} className="space-y-4">
          <h3 className="text-label text-muted-foreground uppercase">
            {t(tKey(`logic.field_meta.groups.${GROUP_TEXTS.get(group)}`))}
          </h3>
          {fields.map((field) => (
            <FieldRow key={field.key} field={field} {...row} />
          ))}
        </section>
      ))}
      {others.length > 0 && (
        <div className="space-y-4">
          {others.map((field) => (
            <FieldRow key={field.key} field={field} {...row} />
          ))}
        </div>
      )}
    </div>
  )
}
