import {
  SELECT_NONE_VALUE,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "@/core/ui"

interface FilterSelectProps {
  /** For a label that stands outside. */
  id?: string
  label?: string
  /** Empty lets everything through. */
  value: string
  onChange: (value: string) => void
  /** The name of letting everything through. */
  all: string
  options: readonly { id: string; name: string }[]
}

export function FilterSelect({ id, label, value, onChange, all, options }: FilterSelectProps) {
  return (
    <Select
      value={value || SELECT_NONE_VALUE}
      onValueChange={(chosen) => onChange(chosen === SELECT_NONE_VALUE ? "" : chosen)}
    >
      <SelectTrigger id={id} aria-label={label}>
        <SelectValue />
      </SelectTrigger>
      <SelectContent>
        <SelectItem value={SELECT_NONE_VALUE}>{all}</SelectItem>
        {options.map(({ id, name }) => (
          <SelectItem key={id} value={id}>
            {name}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
