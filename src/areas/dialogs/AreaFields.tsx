import { useId } from "react"
import { Input, Label } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface AreaFieldProps {
  label: string
  value: string
  onChange: (value: string) => void
}

export function AreaNameField({ label, value, onChange }: AreaFieldProps) {
  const { t } = useTranslation()
  const id = useId()
  return (
    <div className="grid gap-2">
      <Label htmlFor={id}>{label}</Label>
      <Input
        id={id}
        autoFocus
        autoComplete="off"
        value={value}
        placeholder={t("rooms.rename_placeholder", "Ej. Sala Norte")}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}

export function AreaDateField({ label, value, onChange }: AreaFieldProps) {
  const id = useId()
  return (
    <div className="grid gap-2">
      <Label htmlFor={id}>{label}</Label>
      <Input id={id} type="date" value={value} onChange={(event) => onChange(event.target.value)} />
    </div>
  )
}
