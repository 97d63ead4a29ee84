/*
 * Lists a controller's exits with their live state, one cell for each relay given. The relays
 * decide which exits appear and whether they are on, while `values` supplies the profile and
 * `names` an optional title, both looked up by the relay's id. An undefined `on` means that the
 * state isn't known: the cell then says so in words and shows no dot, where a known off gets a
 * pale one.
 */
import { exitProfileMeta, getExitFunction, getExitProfile } from "@/controller/exits"
import { Card, CardTitle, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { RelayState } from "../useControllerControls"

interface ExitsStatusCardProps {
  relays: readonly RelayState[]
  values: Readonly<Record<string, unknown>> | undefined
  /**
   * Keyed by exit number; an exit without an entry gets a numbered title.
   */
  names: Readonly<Record<number, string>>
}

export function ExitsStatusCard({ relays, values, names }: ExitsStatusCardProps) {
  const { t } = useTranslation()
  return (
    <Card data-testid="exits-status-card" className="space-y-3 p-4">
      <div>
        <CardTitle>{t("velkor_fan.overview.exits_status_title", "Exits")}</CardTitle>
        <p className="text-xs text-muted-foreground">
          {t("velkor_fan.overview.exits_status_subtitle", "Live output state")}
        </p>
      </div>
      <ul className="grid gap-2 @2xs:grid-cols-2">
        {relays.map(({ id, on }) => (
          <ExitCell key={id} n={id} on={on} values={values} name={names[id]} />
        ))}
      </ul>
    </Card>
  )
}

interface ExitCellProps {
  n: number
  on: boolean | undefined
  values: ExitsStatusCardProps["values"]
  name: string | undefined
}

function ExitCell({ n, on, values, name }: ExitCellProps) {
  const { t } = useTranslation()
  const profile = values && getExitProfile(values, n)
  const { category, ...texts } = exitProfileMeta(profile)
  const label = t(texts.label)
  // For a profile of the sensor category the exit's function is looked up too, and its label
  // follows that of the profile.
  const mode =
    values && category === "sensor"
      ? `${label} · ${t(exitProfileMeta(getExitFunction(values, n)).label)}`
      : label
  const title = name ?? t("velkor_fan.overview.exit_label", "Exit {{n}}", { n })
  const unknown = t("velkor_fan.unknown", "Unknown")
  const isDisabled = profile === "disabled"

  // The `aria-label` stands in for the cell's own text in assistive technology, so it has to carry
  // the state that the dot shows by colour alone. With the name Pump, exit 2 and the label Timer
  // it reads "Pump, Exit 2 Timer on"; without a name, the part up to the comma goes.
  function accessibleText(): string {
    if (on === undefined) return [title, mode, unknown].join(" ")
    const state = on
      ? t("velkor_fan.exit_status_aria_on", "Exit {{n}} {{label}} on", { n, label })
      : t("velkor_fan.exit_status_aria_off", "Exit {{n}} {{label}} off", { n, label })
    return name ? `${name}, ${state}` : state
  }

  return (
    <li
      aria-label={accessibleText()}
      data-exit={n}
      data-on={on === true}
      data-disabled={isDisabled}
      className={cn(
        "flex min-w-0 items-center gap-2 rounded-xl border p-3",
        on && "border-leaf/50 bg-leaf/10",
        isDisabled && "opacity-60",
      )}
    >
      <div className="min-w-0 flex-1">
        <p className={cn("truncate", name ? "text-sm font-semibold" : "text-label")}>{title}</p>
        <p className="text-xs text-muted-foreground">{mode}</p>
        {on === undefined && <p className="text-xs text-muted-foreground">{unknown}</p>}
      </div>
      {on !== undefined && (
        <span
          aria-hidden="true"
          className={cn("size-2.5 shrink-0 rounded-full", on ? "bg-leaf" : "bg-input")}
        />
      )}
    </li>
  )
}
