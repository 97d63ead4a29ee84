/*
 * Draws a switch with optional text beside it. It keeps no state: a press only asks for a value,
 * and the look follows `checked` when the parent passes it back. A value not yet reported gets a
 * look of its own, a centred dash without the knob.
 */
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ACCENTS } from "./accents"

export interface ToggleFieldProps {
  /**
   * Also names the switch for a screen reader, unless `ariaLabel` does.
   */
  label: string
  ariaLabel?: string
  name: string
  /** Absent while the controller has not reported the value. */
  checked: boolean | undefined
  disabled?: boolean
  /**
   * Gets the opposite of `checked`. Unknown counts as off here, so pressing it asks for true.
   */
  onChange(next: boolean): void
  /**
   * A CSS colour, which fills the switch only while it is on.
   */
  accent?: string
  sublabel?: string
}

export function ToggleField(props: ToggleFieldProps) {
  const { label, ariaLabel, name, checked, disabled, onChange, sublabel } = props
  const { accent = ACCENTS.co2 } = props
  const { t } = useTranslation()
  // aria-checked says false for an unknown value too, so the description has to tell it from a
  // real off.
  const known = checked !== undefined
  return (
    <div className="flex min-h-11 items-center justify-between gap-3">
      {(label || sublabel) && (
        <div className="min-w-0">
          {label && <div className="text-sm font-medium">{label}</div>}
          {sublabel && <div className="text-xs text-muted-foreground">{sublabel}</div>}
        </div>
      )}
      <button
        type="button"
        role="switch"
        name={name}
        aria-label={ariaLabel ?? label}
        aria-checked={checked ?? false}
        aria-description={known ? undefined : t("velkor_fan.unknown", "Unknown")}
        disabled={disabled}
        onClick={() => onChange(!checked)}
        style={checked ? { backgroundColor: accent } : undefined}
        className={cn(
          "touch-target flex h-8 w-16 shrink-0 items-center justify-between rounded-full px-1",
          "text-[11px] font-bold transition-colors duration-200 ease-calm",
          "disabled:cursor-not-allowed disabled:opacity-60",
          checked
            ? "flex-row-reverse text-background"
            : "bg-secondary text-secondary-foreground inset-ring inset-ring-input",
          !known && "justify-center",
        )}
      >
        {known && <span aria-hidden="true" className="size-6 rounded-full bg-white shadow-sm" />}
        <span className="px-1">{known ? (checked ? "ON" : "OFF") : "—"}</span>
      </button>
    </div>
  )
}
