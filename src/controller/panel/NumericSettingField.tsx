import { type ReactNode, useEffect, useId, useRef, useState } from "react"
import { toast } from "sonner"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  formatFieldValue,
  inputModeFor,
  isNegativeOnly,
  type NumericBounds,
  rangeText,
  readEntry,
} from "./model/numericEntry"
import { useEscapeKey } from "./useEscapeKey"
import { useWhenGone } from "./useWhenGone"

export interface NumericSettingFieldProps extends NumericBounds {
  label: string
  name: string
  value: number | null | undefined
  unit?: string
  disabled?: boolean
  /** Gets every valid entry, also the value shown: the service may hold another one. */
  onChange(value: number): void
  /**
   * What the field accepts, shown while it has the focus; by default its bounds. Empty where they
   * stand beside it: then they show only after a refusal.
   */
  rangeHint?: string
  activityAction?: ReactNode
  layout?: "stacked" | "inline"
  ariaLabel?: string
}

const REVERT_CUE_MS = 360
/** Long enough to read what the field takes, also on the way to the next one. */
const REFUSAL_MS = 6000

export function NumericSettingField(props: NumericSettingFieldProps) {
  const { label, name, value, unit, disabled = false, onChange, activityAction } = props
  const { layout = "stacked", ariaLabel, ...rest } = props
  const { min, max, step, normalizeOnBlur } = rest
  const bounds = { min, max, step, normalizeOnBlur }
  const shown = formatFieldValue(value, bounds)
  const { rangeHint = rangeText(bounds) } = props

  const { t } = useTranslation()
  const [typed, setTyped] = useState<string>()
  const [reverted, setReverted] = useState(false)
  const [refused, setRefused] = useState(false)
  // What was not typed must not be committed: the controller may report a new value meanwhile.
  const wasTyped = useRef(false)
  const hintId = useId()
  const editing = typed !== undefined
  const negative = isNegativeOnly(bounds)
  const hasSign = negative && (editing || shown !== "")

  useEscapeKey(editing, () => {
    wasTyped.current = false
  })
  useEffect(() => {
    if (!reverted) return
    const timer = setTimeout(() => setReverted(false), REVERT_CUE_MS)
    return () => clearTimeout(timer)
  }, [reverted])

  useEffect(() => {
    if (!refused) return
    const timer = setTimeout(() => setRefused(false), REFUSAL_MS)
    return () => clearTimeout(timer)
  }, [refused])

  /** True when the field refused it. */
  function commit(): boolean {
    const text = (wasTyped.current && typed) || ""
    wasTyped.current = false
    setTyped(undefined)
    if (text.trim() === "") return false
    const entry = readEntry(text, bounds)
    if (entry === undefined) {
      setReverted(true)
      setRefused(true)
      return true
    }
    onChange(entry)
    return false
  }
  const accepted = rangeHint || rangeText(bounds)
  useWhenGone(() => {
    // The refusal goes with the field, and whoever closes it at once hasn't read that yet.
    if (commit() || refused) {
      const description = `${ariaLabel ?? label}: ${accepted}`
      toast.warning(t("velkor_fan.not_saved", "Not saved"), { description })
    }
  })
  const line = editing ? rangeHint : refused && accepted

  return (
    <div className={cn("relative min-w-0", layout === "stacked" && "flex flex-col gap-1.5")}>
      <div className={layout === "inline" ? "sr-only" : "flex min-h-5 items-center gap-1.5"}>
        <label htmlFor={name} className="text-label text-muted-foreground">
          {label}
        </label>
        {layout === "stacked" && activityAction}
      </div>
      {/* A label, so that a press beside the number reaches it too. */}
      <label
        htmlFor={name}
        className={cn(
          // With large text the unit wraps out of sight before a digit is cut.
          "flex h-11 flex-wrap items-center gap-x-[3px] overflow-clip rounded-md border border-input bg-background",
          layout === "inline" ? "px-[6px] sm:px-[10px]" : "px-[10px]",
          "transition-colors duration-150 ease-calm focus-within:border-ring",
          "focus-within:outline-2 focus-within:outline-ring",
          disabled && !editing && "opacity-60",
          reverted && "border-danger bg-danger/10",
        )}
      >
        {hasSign && (
          <span aria-hidden="true" className="absolute">
            −
          </span>
        )}
        <input
          id={name}
          name={name}
          type="text"
          autoComplete="off"
          aria-label={ariaLabel ?? label}
          aria-describedby={editing && rangeHint ? hintId : undefined}
          inputMode={inputModeFor(bounds)}
          pattern={negative || (min ?? 0) >= 0 ? "[0-9]*\\.?[0-9]*" : undefined}
          // A save that starts meanwhile must not take the field away from under the user's hands.
          disabled={disabled && !editing}
          value={typed ?? shown}
          placeholder="—"
          className={cn(
            "tabular h-full w-0 min-w-[4ch] flex-1 bg-transparent text-base font-medium outline-none",
            "placeholder:text-muted-foreground disabled:cursor-not-allowed",
            hasSign && "pl-[0.8em]",
            reverted && "invalid-revert",
          )}
          onFocus={(event) => {
            wasTyped.current = false
            setRefused(false)
            setTyped(shown)
            event.currentTarget.select()
          }}
          onChange={(event) => {
            wasTyped.current = true
            setTyped(event.target.value)
          }}
          onKeyDown={(event) => event.key === "Enter" && event.currentTarget.blur()}
          onBlur={commit}
        />
        {unit && <span className="shrink-0 text-xs text-muted-foreground">{unit}</span>}
      </label>
      {line && (
        // It stands in the space between the rows: nothing moves, and a narrow column doesn't cut it.
        <p
          // Another element than before, so that a screen reader tells it.
          key={String(refused)}
          id={hintId}
          role={refused ? "alert" : undefined}
          className={cn(
            "tabular pointer-events-none absolute top-full left-1/2 -translate-x-1/2 text-[11px] leading-4 whitespace-nowrap",
            refused ? "font-medium text-warn" : "text-muted-foreground",
          )}
        >
          {refused && <span className="sr-only">{label}: </span>}
          {line}
        </p>
      )}
    </div>
  )
}
