/*
 * Shows where the CO₂ cycle stands: a coloured dot with a text, pills for the mode, and a row of
 * glyphs with the present step lit. `step` drives the dot, the alarm and the glyphs, while the
 * mode pills come from `operatingMode` and `dayMode`. A `status` replaces the step's text and
 * hides the pills, but the dot and the glyphs still follow `step`. Saving only dims the card.
 */
import { Cloud, CloudOff, Moon, Sun, TriangleAlert } from "lucide-react"
import type { ReactNode } from "react"
import { Card, cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { CO2_STEP, type Co2Step } from "../model/live"
import { Co2SemaphoreGlyph } from "./Co2SemaphoreGlyph"

/**
 * EMPTY has no entry because the card words it separately. Excluding just that step from the type
 * makes the compiler demand a text for each of the others.
 */
const STATUS_TEXTS: Record<Exclude<Co2Step, 0>, string> = {
  [CO2_STEP.DOSE]: "CO2 Dosing",
  [CO2_STEP.DISPERSE]: "CO2 Dispersing",
  [CO2_STEP.GOOD]: "CO2 Level OK",
  [CO2_STEP.VENT]: "CO2 Ventilating",
  [CO2_STEP.FAN_STOP]: "CO2 Stopping Fans",
}

/**
 * Drawn from left to right in this order. EMPTY matches no entry, so the whole row then stays
 * unlit.
 */
const SEMAPHORE: [Exclude<Co2Step, 0>, TextKey][] = [
  [CO2_STEP.DOSE, "velkor_fan.co2_dose"],
  [CO2_STEP.DISPERSE, "velkor_fan.co2_disperse"],
  [CO2_STEP.GOOD, "velkor_fan.co2_ok"],
  [CO2_STEP.VENT, "velkor_fan.fan_running"],
  [CO2_STEP.FAN_STOP, "velkor_fan.fan_stop"],
]

interface Co2DosingStatusCardProps {
  step: Co2Step
  /** Stands in place of what the step says. */
  status?: string
  operatingMode: number | undefined
  dayMode: number | undefined
  isSaving: boolean
}

export function Co2DosingStatusCard(props: Co2DosingStatusCardProps) {
  const { step, status, operatingMode, dayMode, isSaving } = props
  const { t } = useTranslation()
  // Venting and stopping the fans both count as an alarm, which makes the dot pulse and, without a
  // `status`, adds a pill.
  const alarm = step === CO2_STEP.VENT || step === CO2_STEP.FAN_STOP
  const state = alarm ? "alarm" : step === CO2_STEP.EMPTY ? "inactive" : "active"
  // A mode that isn't reported is shown as dosing; a number other than 1 gives the No CO₂ pill.
  const dosesCo2 = operatingMode === undefined || operatingMode === 1
  // This is false for undefined as well as for night, so the pill below checks `dayMode` again and
  // is dropped when there is no value.
  const day = dayMode === 1
  return (
    <Card
      data-testid="co2-dosing-status"
      data-co2-step={step}
      className={cn("space-y-3 p-4 transition-opacity", isSaving && "opacity-50")}
    >
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <p className="flex items-center gap-2 text-base font-semibold">
          <span
            aria-hidden="true"
            data-state={state}
            className={cn("size-2.5 rounded-full", {
              "animate-pulse bg-danger": state === "alarm",
              "bg-leaf": state === "active",
              "bg-input": state === "inactive",
            })}
          />
          {status ??
            (step === CO2_STEP.EMPTY ? t("velkor_fan.inactive", "Inactive") : STATUS_TEXTS[step])}
        </p>
        {!status && (
          <fieldset className="ml-auto flex gap-1.5">
            <legend className="sr-only">{t("velkor_fan.exits.summary_mode", "Mode")}</legend>
            {dosesCo2 ? (
              <Pill lit icon={<Cloud />} text="CO₂" />
            ) : (
              <Pill icon={<CloudOff />} text={t("velkor_fan.no_co2", "No CO₂")} />
            )}
            {dayMode !== undefined && (
              <Pill
                lit
                icon={day ? <Sun /> : <Moon />}
                text={day ? t("velkor_fan.day", "Day") : t("velkor_fan.night", "Night")}
              />
            )}
            {alarm && <Pill alarm icon={<TriangleAlert />} text={t("velkor_fan.alarm", "Alarm")} />}
          </fieldset>
        )}
      </div>
      <div className="flex items-center justify-between gap-1">
        {SEMAPHORE.map(([of, label]) => (
          <Co2SemaphoreGlyph key={of} step={of} lit={of === step} label={t(label)} />
        ))}
      </div>
    </Card>
  )
}

interface PillProps {
  icon: ReactNode
  text: string
  lit?: boolean
  alarm?: boolean
}

/**
 * `alarm` wins over `lit`, and with neither the pill is muted. The span's class sizes the svg
 * inside it, so callers pass their icons bare.
 */
function Pill({ icon, text, lit, alarm }: PillProps) {
  return (
    <span
      title={text}
      className={cn(
        "inline-flex items-center gap-1 rounded-full px-2 py-1 text-xs font-medium [&_svg]:size-3.5",
        alarm
          ? "bg-danger/10 text-danger"
          : lit
            ? "bg-accent text-accent-foreground"
            : "bg-muted text-muted-foreground",
      )}
    >
      {icon}
      {text}
    </span>
  )
}
