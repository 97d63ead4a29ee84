import { useId } from "react"
import { Button, Input } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { FieldFrame } from "./FieldFrame"
import type { FieldProps } from "./FieldRow"

export function TimeRangeList({ value, onChange, ...field }: FieldProps) {
  const { t } = useTranslation()
  const labelId = useId()
  const ranges: string[] = Array.isArray(value) ? value.map(String) : []
  const testId = `logic-field-${field.name}`

  return (
    <FieldFrame {...field} labelId={labelId}>
      <fieldset data-testid={testId} aria-labelledby={labelId} className="space-y-2">
        {ranges.map((range, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a range has no identity but its place.
          <div key={index} className="flex items-center gap-2">
            <Input
              data-testid={`${testId}-${index}`}
              aria-label={`${field.label} ${index + 1}`}
              autoComplete="off"
              placeholder="08:00:00-18:00:00"
              value={range}
              onChange={(event) => onChange(ranges.with(index, event.target.value))}
            />
            <Button
              variant="ghost"
              size="icon"
              data-testid={`${testId}-remove-${index}`}
              aria-label={`${t("logic.remove", "quitar")} ${index + 1}`}
              onClick={() => onChange(ranges.toSpliced(index, 1))}
            >
              ✕
            </Button>
          </div>
        ))}
        <Button
          variant="outline"
          data-testid={`${testId}-add`}
          onClick={() => onChange([...ranges, ""])}
        >
          {t("logic.add", "+ Agregar")}
        </Button>
      </fieldset>
    </FieldFrame>
  )
}
