import { Ban, Waves } from "lucide-react"
import { exitProfileMeta } from "@/controller/exits"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ExitOption } from "./exitOptions"

interface LabeledSelectFieldProps {
  label: string
  name?: string
  value: string | undefined
  options: readonly ExitOption[]
  disabled: boolean
  onChange(value: string): void
}

function LabeledSelectField(props: LabeledSelectFieldProps) {
  const { label, name, value, options, disabled, onChange } = props
  const { t } = useTranslation()
  const id = name ?? label.toLowerCase().replace(/\s+/g, "-")
  return (
    <div>
      <label htmlFor={id} className="text-label text-muted-foreground">
        {label}
      </label>
      <select
        id={id}
        name={name}
        value={value ?? ""}
        disabled={disabled}
        onChange={(event) => onChange(event.target.value)}
        className="mt-1.5 h-11 w-full rounded-md border border-input bg-card px-3 text-base disabled:opacity-60"
      >
        {!options.some((option) => option.value === value) && (
          <option value={value ?? ""} disabled>
            {value === undefined ? "—" : t(exitProfileMeta(value).label)}
          </option>
        )}
        {options.map((option) => (
          <option key={option.value} value={option.value}>
            {t(exitProfileMeta(option.value).label)}
          </option>
        ))}
      </select>
    </div>
  )
}

interface OptionPickerProps {
  label: string
  name: string
  value: string | undefined
  /** In the order of the drop-down. */
  options: readonly ExitOption[]
  gridOptions?: readonly ExitOption[]
  idOf(value: string): string
  disabled: boolean
  onChange(value: string): void
}

/** A drop-down where there is room to read, and the controller's own icons on a phone. */
export function OptionPicker(props: OptionPickerProps) {
  const { label, name, value, options, gridOptions = options, idOf, disabled, onChange } = props
  const { t } = useTranslation()
  return (
    <div>
      <div className="max-md:hidden">
        <LabeledSelectField
          label={label}
          name={name}
          value={value}
          options={options}
          disabled={disabled}
          onChange={onChange}
        />
      </div>
      <fieldset className="md:hidden" disabled={disabled}>
        <legend className="text-label text-muted-foreground">{label}</legend>
        <div className="mt-1.5 grid grid-cols-[repeat(auto-fit,minmax(1.75rem,1fr))] gap-1">
          {gridOptions.map((option) => (
            <button
              key={option.value}
              type="button"
              data-testid={idOf(option.value)}
              aria-pressed={option.value === value}
              aria-label={t(option.textKey)}
              title={t(exitProfileMeta(option.value).label)}
              onClick={() => onChange(option.value)}
              className={cn(
                "press-gap relative flex h-12 items-center justify-center rounded-lg border disabled:opacity-60",
                option.value === value ? "border-primary bg-accent" : "bg-background",
              )}
            >
              <OptionIcon option={option} />
            </button>
          ))}
        </div>
      </fieldset>
    </div>
  )
}

function OptionIcon({ option }: { option: ExitOption }) {
  if (option.image) {
    return <img src={option.image} alt="" data-icon-id={option.iconId} className="size-7" />
  }
  const Icon = option.value === "disabled" ? Ban : Waves
  return <Icon aria-hidden="true" className="size-6 text-muted-foreground" />
}
