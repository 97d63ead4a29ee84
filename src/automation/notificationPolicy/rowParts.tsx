import type { ReactNode } from "react"
import { Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function Hint({ children }: { children: ReactNode }) {
  return <p className="text-sm text-muted-foreground">{children}</p>
}

export function useOnOff() {
  const { t } = useTranslation()
  return (on: boolean) => (on ? t("common.on", "ON") : t("common.off", "OFF"))
}

interface SwitchLineProps {
  label: string
  testId: string
  checked: boolean
  onChange: (checked: boolean) => void
}

export function SwitchLine({ label, testId, checked, onChange }: SwitchLineProps) {
  return (
    <div className="flex min-h-11 items-center justify-between gap-4 text-sm">
      {label}
      <Switch
        data-testid={testId}
        aria-label={label}
        checked={checked}
        onCheckedChange={onChange}
      />
    </div>
  )
}
