import { useExitNamesAndProfiles } from "@/controller/exits"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { DeviceView } from "@/live/views"
import { RELAY_EXITS } from "./readings"
import { useRelayToggle } from "./useRelayToggle"

export const RELAY_CONTROLS = "ov2-relay-controls"

interface RelaySwitchesProps {
  view: DeviceView
  live: boolean
}

export function RelaySwitches({ view: { uuid, detected, values }, live }: RelaySwitchesProps) {
  const { t } = useTranslation()
  // Others change the exits too: the assistant, a preset, another phone.
  const { names, profiles } = useExitNamesAndProfiles(uuid, live, live)
  const { toggle, pendingRelay } = useRelayToggle(uuid, detected)
  return (
    <div data-testid={RELAY_CONTROLS} className="flex min-w-0 flex-1 flex-wrap gap-1.5">
      {RELAY_EXITS.map((exit) => {
        const isOn = values[`out_${exit}_state`]
        const name = names[exit] ?? t("velkor_fan.exits.exit_label", { n: exit })
        return (
          <RelaySwitch
            key={exit}
            exit={exit}
            name={name}
            isOn={typeof isOn === "boolean" ? isOn : null}
            detected={detected}
            manual={profiles[exit] === "manual"}
            busy={pendingRelay !== null}
            pending={pendingRelay === exit}
            onToggle={() => void toggle(exit, isOn)}
          />
        )
      })}
    </div>
  )
}

interface RelaySwitchProps {
  exit: number
  name: string
  isOn: boolean | null
  /** The state of a silent device is an old one. */
  detected: boolean
  manual: boolean
  busy: boolean
  pending: boolean
  onToggle: () => void
}

function RelaySwitch(props: RelaySwitchProps) {
  const { exit, name, isOn, detected, manual, busy, pending, onToggle } = props
  const { t } = useTranslation()
  const isLit = isOn === true && detected
  const highlighted = isLit && manual
  const state =
    isOn === null
      ? t("velkor_fan.unknown")
      : t(isOn ? "velkor_fan.relay_aria_on" : "velkor_fan.relay_aria_off", { n: exit })
  return (
    <button
      type="button"
      role="switch"
      aria-checked={isOn === true}
      aria-label={`${name} · ${state}`}
      aria-busy={pending}
      title={name}
      data-testid={`ov2-relay-${exit}`}
      data-state={isOn === null ? "unknown" : isOn ? "on" : "off"}
      disabled={isOn === null || !manual || busy}
      onClick={onToggle}
      className={cn(
        "flex min-h-13 max-w-full min-w-min flex-1 flex-col items-center justify-center gap-1 rounded-xl border px-0.5 transition-colors",
        highlighted && "border-primary bg-primary text-primary-foreground",
        manual && !highlighted && "border-input",
        !manual && "border-dashed text-muted-foreground",
        pending && "animate-pulse",
        !detected && "outdated",
      )}
    >
      <span
        aria-hidden
        className={cn(
          "h-1 w-5 rounded-full",
          highlighted ? "bg-current" : isLit ? "bg-leaf" : "bg-muted-foreground/35",
        )}
      />
      <span className="line-clamp-2 w-full text-center text-[0.65625rem] leading-tight font-medium tracking-tight break-words @md:text-xs @md:tracking-normal">
        {name}
      </span>
    </button>
  )
}
