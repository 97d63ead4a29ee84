/*
 * Draws a labelled row with a switch that can also show a third state, in which the value isn't
 * known. `checked` is reduced to "on", "off" or "unknown", and that word picks the text, the
 * details and whether a plain button or the `Switch` is drawn. Both controls take the same shared
 * attributes, so label, description and test id stay alike when the state becomes known. The
 * component keeps no value of its own: a click calls `onChange`, and the row changes when the
 * caller passes a new `checked`.
 */
import { useId } from "react"
import { cn, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"

export type SwitchTone = "general" | "control" | "co2" | "warning"

interface TriggerSwitchProps {
  label: string
  /** Where the field beside the switch shows the same words. */
  hideLabel?: boolean
  name: string
  /** Anything but a flag shows that the state isn't known. */
  checked: boolean | null | undefined
  onChange: (on: boolean) => void
  onText?: string
  offText?: string
  description?: string
  /** Why the switch, though on, does nothing. */
  warning?: string
  disabled?: boolean
  tone?: SwitchTone
  testId?: string
}

const TONES: Record<SwitchTone, string> = {
  general: "text-leaf",
  control: "text-leaf",
  co2: "text-metric-co2",
  warning: "text-warn",
}

export function TriggerSwitch(props: TriggerSwitchProps) {
  const { label, name, checked, onChange, warning, disabled, tone = "general", testId } = props
  const { t } = useTranslation()
  // The ids of the label and the details start with this one, so several switches on a page don't
  // refer to each other's text.
  const id = useId()
  const state = typeof checked === "boolean" ? (checked ? "on" : "off") : "unknown"
  const text = {
    on: props.onText ?? t("common.on", "ON"),
    off: props.offText ?? t("common.off", "OFF"),
    unknown: "—",
  }[state]
  // A warning wins over the description, and the note on the unknown state shows only when neither
  // is given.
  const details =
    warning ?? props.description ?? (state === "unknown" ? t("velkor_fan.unknown") : undefined)
  // `aria-describedby` is left out when no details are drawn, as it would name an element that
  // doesn't exist.
  const shared = {
    name,
    disabled,
    "aria-labelledby": `${id}-label`,
    "aria-describedby": details ? `${id}-details` : undefined,
    "data-state": state,
    "data-testid": testId,
  }

  // From the unknown state a click asks for "on", since there is no value to flip. A hidden label
  // stays in the page for screen readers, because the control takes its name from it.
  return (
    <div className="flex min-h-11 flex-wrap items-center justify-end gap-x-3">
      <div className={cn("min-w-0", !props.hideLabel && "flex-1 basis-32")}>
        <span id={`${id}-label`} className={props.hideLabel ? "sr-only" : "text-sm font-medium"}>
          {label}
        </span>
        {details && (
          <p
            id={`${id}-details`}
            className={cn("text-xs", warning ? "text-warn" : "text-muted-foreground")}
          >
            {details}
          </p>
        )}
      </div>
      <div className="flex shrink-0 items-center gap-2">
        {state === "unknown" ? (
          <button
            type="button"
            onClick={() => onChange(true)}
            className="touch-target h-6 w-11 rounded-full border border-input text-sm disabled:opacity-50"
            {...shared}
          >
            {text}
          </button>
        ) : (
          <>
            <span
              aria-hidden="true"
              className={cn(
                "min-w-7 text-right text-xs font-semibold",
                state === "on" ? TONES[tone] : "text-muted-foreground",
              )}
            >
              {text}
            </span>
            <Switch checked={state === "on"} onCheckedChange={onChange} {...shared} />
          </>
        )}
      </div>
    </div>
  )
}
