import { Hourglass, type LucideIcon, RotateCw, TriangleAlert } from "lucide-react"
import type { ReactNode } from "react"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface SettingsLineProps {
  /** Names the settings while there is no news. */
  title: string
  children: ReactNode
}

/**
 * The place for news about settings. It is there from the start and stays in sight: news that came
 * as the user left a field would push the next one away from under the finger.
 */
export function SettingsLine({ title, children }: SettingsLineProps) {
  return (
    <div className="sticky top-0 z-10 -mt-2 mb-1 flex h-11 items-center bg-background">
      <p className="hidden truncate px-1 text-title font-semibold only:block">{title}</p>
      {children}
    </div>
  )
}

const TONES = {
  wait: { box: "border-border bg-muted", icon: "text-muted-foreground" },
  warning: { box: "border-warn/40 bg-warn/10", icon: "text-warn" },
  failure: { box: "border-danger/40 bg-danger/10", icon: "text-danger" },
}

interface SettingsNewsProps {
  /** `wait` for what ends by itself. A failure interrupts a screen reader. */
  tone: keyof typeof TONES
  Icon: LucideIcon
  text: string
  actions?: readonly { label: string; run(): void }[]
}

export function SettingsNews({ tone, Icon, text, actions = [] }: SettingsNewsProps) {
  return (
    <div
      role={tone === "failure" ? "alert" : "status"}
      className={cn(
        // It mustn't grow: large text takes its room from the gaps, and then from its own size.
        "flex h-11 min-w-0 flex-1 items-center gap-[8px] rounded-xl border pr-[4px] pl-[12px]",
        "text-[min(0.75rem,3.9vw)] leading-[1.15] font-medium sm:text-sm sm:leading-tight",
        TONES[tone].box,
      )}
    >
      <Icon
        aria-hidden="true"
        className={cn("size-[min(1rem,4.4vw)] shrink-0 sm:size-4", TONES[tone].icon)}
      />
      <span className="min-w-min flex-1">{text}</span>
      {actions.map(({ label, run }) => (
        <Button
          key={label}
          variant="ghost"
          className="max-w-[min(6rem,26vw)] min-w-min shrink px-[6px] text-[length:inherit] leading-[inherit] whitespace-normal sm:max-w-none"
          onClick={run}
        >
          {label}
        </Button>
      ))}
    </div>
  )
}

interface SettingsStateProps {
  isUnread?: boolean
  /** They were read before, and reading them again failed. */
  isOutdated?: boolean
  hasFailed: boolean
  /** The controller hasn't reported a change yet. */
  isUnconfirmed: boolean
  /** The service holds another value, which the controller can still take. */
  isWaiting: boolean
  onRetry(): void
  onDiscard(): void
}

/** What most needs saying about the settings below. */
export function SettingsState(props: SettingsStateProps) {
  const { onRetry, onDiscard } = props
  const { t } = useTranslation()
  if (props.isUnread) {
    return <SettingsNews tone="failure" Icon={TriangleAlert} text={t("common.read_failed")} />
  }
  if (props.hasFailed) {
    return (
      <SettingsNews
        tone="failure"
        Icon={TriangleAlert}
        text={t("velkor_fan.not_saved", "Not saved")}
        actions={[
          { label: t("common.try_again", "Try again"), run: onRetry },
          { label: t("velkor_fan.discard", "Discard"), run: onDiscard },
        ]}
      />
    )
  }
  if (props.isUnconfirmed) {
    const text = t("velkor_fan.device_unconfirmed", "El equipo aún no confirma tu cambio")
    const discard = t("velkor_fan.discard_changes", "Descartar cambios")
    const actions = [{ label: discard, run: onDiscard }]
    return <SettingsNews tone="wait" Icon={RotateCw} text={text} actions={actions} />
  }
  if (props.isOutdated) {
    return <SettingsNews tone="warning" Icon={TriangleAlert} text={t("common.outdated")} />
  }
  if (props.isWaiting) {
    const text = t("velkor_fan.value_waiting", "Another value is waiting for the device")
    return <SettingsNews tone="warning" Icon={Hourglass} text={text} />
  }
  return null
}
