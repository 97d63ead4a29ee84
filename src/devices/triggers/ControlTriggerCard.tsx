import type { ExitsValues } from "@/controller/fields"
import { CollapsiblePanelCard } from "@/controller/panel"
import { cn } from "@/core/ui"
import { type Translate, useTranslation } from "@/i18n"
import type { TelemetryMap } from "@/live/telemetry"
import { controlExplanation } from "./model/controlText"
import {
  type ExitBlock,
  exitGuard,
  exitOfManualControl,
  expectedState,
  isExitStateUnknown,
  withExpectedState,
} from "./model/exitControl"
import {
  currentUpdate,
  type ExpectedState,
  type TriggerRecord,
  type TriggerUpdate,
} from "./model/trigger"
import { type NotifyGroup, NotifyGroupPicker } from "./NotifyGroupPicker"
import { TriggerSwitch } from "./TriggerSwitch"

interface ControlTriggerCardProps {
  row: TriggerRecord
  title: string
  options: readonly NotifyGroup[] | undefined
  /** A change is on its way. */
  disabled: boolean
  exits: Partial<ExitsValues> | undefined
  /** The present outputs of this device. */
  outputs: TelemetryMap
  onChange: (update: TriggerUpdate) => void
}

function expectedStateOptions(t: Translate): { value: ExpectedState; label: string }[] {
  return [
    { value: "auto", label: t("triggers.expected_auto", "Debe estar en automático") },
    {
      value: "manual_on",
      label: t("triggers.expected_manual_on", "Debe estar encendida (manual)"),
    },
    {
      value: "manual_off",
      label: t("triggers.expected_manual_off", "Debe estar apagada (manual)"),
    },
  ]
}

function blockText(block: ExitBlock, t: Translate): string {
  switch (block) {
    case "need_manual":
      return t(
        "triggers.guard_need_manual",
        "Esta salida está en automático. Andá a Salidas, ponela en manual, y volvé.",
      )
    case "need_on":
      return t(
        "triggers.guard_need_on",
        "Esta salida está en OFF. Andá a la pestaña Salidas, ponela en ON, y volvé.",
      )
    case "need_off":
      return t(
        "triggers.guard_need_off",
        "Esta salida está en ON. Andá a la pestaña Salidas, ponela en OFF, y volvé.",
      )
    case "need_auto":
      return t(
        "triggers.guard_need_auto",
        "Esta salida está en manual. Andá a la pestaña Salidas, ponela en automático, y volvé.",
      )
  }
}

function useExitGuard({ row, exits, outputs }: ControlTriggerCardProps) {
  const { t } = useTranslation()
  const exit = exitOfManualControl(row.subref)
  if (!exit) return { isExit: false, allowed: true, warning: undefined }
  const expected = expectedState(row.eval_config)
  const outputOn = outputs[`out_${exit}_state`]
  const flag = (exits as Record<string, unknown> | undefined)?.[`e${exit}_manual_enabled`]
  const manual = typeof flag === "boolean" ? flag : undefined
  const guard = exitGuard(expected, outputOn, manual)
  if (guard.allowed) return { isExit: true, allowed: true, warning: undefined }
  const warning = isExitStateUnknown(expected, outputOn, manual)
    ? t("velkor_fan.unknown")
    : blockText(guard.block, t)
  return { isExit: true, allowed: false, warning }
}

export function ControlTriggerCard(props: ControlTriggerCardProps) {
  const { row, title, options, disabled, onChange } = props
  const { t } = useTranslation()
  const current = currentUpdate(row)
  const { isExit, allowed, warning } = useExitGuard(props)

  return (
    <CollapsiblePanelCard
      title={title}
      infoSections={[
        controlExplanation(row.subref, t) ?? {
          label: t("alarms.info_what", "¿Qué es?"),
          content: t(
            "triggers.control_info_what",
            "Alerta cuando este control queda en un estado incorrecto. Elegí a qué grupo avisar.",
          ),
        },
      ]}
    >
      <div data-testid={`control-card-${row.subref}`} className="space-y-2">
        <NotifyGroupPicker
          value={current.master_slug}
          options={options}
          onChange={(master_slug) => onChange({ ...current, master_slug })}
          testId={`control-master-${row.subref}`}
        />
        <TriggerSwitch
          label={t("alarms.notify_switch", "Aviso")}
          name={`notify_${row.subref}`}
          checked={row.active}
          warning={row.active && !current.master_slug ? t("alarms.notify_nobody") : undefined}
          disabled={disabled || (!row.active && !allowed)}
          tone="control"
          onChange={(active) => onChange({ ...current, active })}
          testId={`control-notify-${row.subref}`}
        />
        {isExit && (
          <fieldset className="space-y-2 border-t pt-3">
            <legend className="float-left mb-2 w-full text-sm font-medium">
              {t("triggers.expected_label", "Estado esperado")}
            </legend>
            <div className="clear-both grid gap-2 sm:grid-cols-3">
              {expectedStateOptions(t).map(({ value, label }) => {
                const selected = expectedState(row.eval_config) === value
                return (
                  <button
                    key={value}
                    type="button"
                    aria-pressed={selected}
                    data-testid={`expected-${value}`}
                    onClick={() =>
                      onChange({
                        ...current,
                        eval_config: withExpectedState(row.eval_config, value),
                      })
                    }
                    className={cn(
                      "min-h-11 rounded-md border px-3 py-2 text-left text-sm",
                      selected
                        ? "border-ring bg-accent font-medium text-accent-foreground"
                        : "border-input hover:bg-muted",
                    )}
                  >
                    {label}
                  </button>
                )
              })}
            </div>
          </fieldset>
        )}
        {warning && (
          <p
            role="status"
            data-testid={`control-guard-${row.subref}`}
            className="rounded-md bg-warn/10 px-3 py-2 text-sm text-warn"
          >
            {warning}
          </p>
        )}
      </div>
    </CollapsiblePanelCard>
  )
}
