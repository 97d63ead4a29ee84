import { useId } from "react"
import type { TagAutomationConfig } from "@/core/tags"
import { Input, Label } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface AutomationConfigBoxProps {
  value: TagAutomationConfig
  onChange: (value: TagAutomationConfig) => void
}

export function AutomationConfigBox({ value, onChange }: AutomationConfigBoxProps) {
  const { t } = useTranslation()
  const criteriaId = useId()
  return (
    <section data-testid="automation-config-box" className="space-y-2 text-sm">
      <h3 className="text-label text-muted-foreground">
        {t("tags.automation.section", "Automatización")}
      </h3>
      <p>{t("tags.automation.kind_line", "Tipo: programación")}</p>
      <label className="flex min-h-11 items-center gap-3">
        <input
          type="checkbox"
          data-testid="automation-active"
          className="size-5 accent-primary"
          checked={value.active}
          onChange={(event) => onChange({ ...value, active: event.target.checked })}
        />
        {t("tags.automation.active", "Activa")}
      </label>
      <div className="space-y-2">
        <Label htmlFor={criteriaId}>{t("tags.automation.criteria", "Criterio")}</Label>
        <Input
          id={criteriaId}
          data-testid="automation-criteria"
          maxLength={256}
          placeholder={t(
            "tags.automation.criteria_placeholder",
            "p. ej. apagar el ventilador de noche",
          )}
          value={value.criteria ?? ""}
          onChange={(event) => onChange({ ...value, criteria: event.target.value || null })}
        />
      </div>
    </section>
  )
}
