import { Switch } from "./Switch"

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
