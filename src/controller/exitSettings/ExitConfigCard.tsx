import { Power } from "lucide-react"
import { type ControllerVariant, filterProfileOptions } from "@/controller/commands"
import { exitFunctionKey, getExitFunction, getExitInfo } from "@/controller/exits"
import { EXIT_PROFILE_OPTIONS } from "@/controller/fields"
import { infoSections } from "@/controller/panel"
import { Badge, Button, Card, cn, InfoPopover } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { FUNCTION_OPTIONS, PROFILE_OPTIONS } from "./exitOptions"
import { OptionPicker } from "./OptionPicker"

interface ExitConfigCardProps {
  exitNum: number
  values: Readonly<Record<string, unknown>>
  onChange(key: string, value: string): void
  relayOn?: boolean
  onManualToggle?(): void
  manualActionPending?: boolean
  disabled: boolean
  variant: ControllerVariant | undefined
}

const listOrder = (value: string) => (EXIT_PROFILE_OPTIONS as readonly string[]).indexOf(value)

export function ExitConfigCard(props: ExitConfigCardProps) {
  const { exitNum, values, onChange, relayOn, onManualToggle, disabled, variant } = props
  const { t } = useTranslation()
  const { routingKey, modeMeta } = getExitInfo(values, exitNum)
  const profiles = filterProfileOptions(PROFILE_OPTIONS, variant, exitNum)
  const ofWater = routingKey === "water_sensor"
  const functions = ofWater ? FUNCTION_OPTIONS.slice(0, 2) : FUNCTION_OPTIONS
  const functionKey = exitFunctionKey(values, exitNum)

  return (
    <Card className="space-y-4 p-card">
      <div className="flex flex-wrap items-start gap-x-3">
        <div className="min-w-0 flex-1 basis-36">
          <p className="text-xs text-muted-foreground">
            {t("velkor_fan.exits.exit_label", "Exit {{n}}", { n: exitNum })}
          </p>
          <h3 className="text-lg leading-tight font-semibold">{t(modeMeta.label)}</h3>
          <p className="mt-0.5 text-sm text-muted-foreground">{t(modeMeta.summary)}</p>
        </div>
        <RelayPill exitNum={exitNum} on={relayOn} />
        <InfoPopover
          title={t("velkor_fan.exits.profile_title", "Exit Profile")}
          sections={infoSections("exits.operatingMode")}
        />
      </div>
      <OptionPicker
        label={t("velkor_fan.exits.profile_selector_label", "Assign to")}
        name={`e${exitNum}_profile`}
        value={routingKey}
        options={profiles.toSorted((a, b) => listOrder(a.value) - listOrder(b.value))}
        gridOptions={profiles}
        idOf={(value) => `exit-${exitNum}-assign-${value}`}
        disabled={disabled}
        onChange={(value) => onChange(`e${exitNum}_profile`, value)}
      />
      {(ofWater || routingKey === "co2_sensor") && (
        <OptionPicker
          label={t("velkor_fan.exits.func_selector_label", "Control Mode")}
          name={functionKey}
          value={getExitFunction(values, exitNum)}
          options={functions}
          idOf={(value) => `exit-${exitNum}-mode-${value}`}
          disabled={disabled}
          onChange={(value) => onChange(functionKey, value)}
        />
      )}
      {routingKey === "manual" && onManualToggle && (
        <ManualSwitch
          exitNum={exitNum}
          on={relayOn}
          pending={props.manualActionPending ?? false}
          onToggle={onManualToggle}
        />
      )}
    </Card>
  )
}

function RelayPill({ exitNum, on }: { exitNum: number; on: boolean | undefined }) {
  const { t } = useTranslation()
  const name =
    on === undefined
      ? t("velkor_fan.unknown", "Unknown")
      : on
        ? t("velkor_fan.exit_aria_on", "Exit {{n}} on", { n: exitNum })
        : t("velkor_fan.exit_aria_off", "Exit {{n}} off", { n: exitNum })
  return (
    <Badge
      role="img"
      aria-label={name}
      variant="secondary"
      className={cn("mt-1 ml-auto font-bold", on && "bg-accent text-accent-foreground")}
    >
      {on === undefined
        ? "—"
        : on
          ? t("velkor_fan.exits.state_on", "ON")
          : t("velkor_fan.exits.state_off", "OFF")}
    </Badge>
  )
}

interface ManualSwitchProps {
  exitNum: number
  on: boolean | undefined
  pending: boolean
  onToggle(): void
}

function ManualSwitch({ exitNum, on, pending, onToggle }: ManualSwitchProps) {
  const { t } = useTranslation()
  const state =
    on === undefined
      ? t("velkor_fan.unknown", "Unknown")
      : on
        ? t("velkor_fan.exits.manual_state_on", "Encendido")
        : t("velkor_fan.exits.manual_state_off", "Apagado")
  const name = on
    ? t("velkor_fan.exit_manual_aria_on", "Exit {{n}} manual on", { n: exitNum })
    : t("velkor_fan.exit_manual_aria_off", "Exit {{n}} manual off", { n: exitNum })
  return (
    <div className="flex items-center justify-between gap-3 rounded-xl bg-muted p-3">
      <span className="text-base font-semibold">{state}</span>
      <Button
        data-testid={`exit-${exitNum}-manual-toggle`}
        variant={on ? "default" : "outline"}
        className="h-14 min-w-28 text-base"
        aria-label={name}
        aria-pressed={on}
        disabled={pending || on === undefined}
        onClick={onToggle}
      >
        <Power aria-hidden="true" />
        {on === undefined
          ? "—"
          : on
            ? t("velkor_fan.control.on", "ON")
            : t("velkor_fan.control.off", "OFF")}
      </Button>
    </div>
  )
}
