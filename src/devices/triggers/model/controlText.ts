/*
 * Finds the words for a control: its name, a short explanation and the sections of the general
 * help. Name and explanation are chosen by the `subref`; the help is the same for all controls.
 * The texts go through the `t` that the caller passes, so they follow its language.
 */
import { exitProfileMeta, getExitFunction, getExitProfile } from "@/controller/exits"
import type { ExitsValues } from "@/controller/fields"
import type { Translate } from "@/i18n"
import { exitOfManualControl } from "./exitControl"

type ExitNames = Readonly<Record<number, string>>

/** The name that the grower gave the exit, with what the exit does where that is known. */
export function decorateControlName(
  subref: string,
  displayName: string,
  exits: Partial<ExitsValues> | undefined,
  names: ExitNames,
  t: Translate,
): string {
  const manual = exitOfManualControl(subref)
  // A manual control takes the exit's name alone, without what the exit does. An empty name counts
  // as none.
  if (manual) return names[manual] || displayName
  // "output:e3" gives 3. Without a match this is NaN, which is falsy, so "output:light" keeps its
  // display name.
  const exit = Number(/^output:e([1-4])$/.exec(subref)?.[1])
  if (!exit) return displayName

  const name = names[exit] || displayName
  const profile = exits && getExitProfile(exits, exit)
  if (!profile || profile === "disabled") return name
  // These two profiles say what the exit follows, not what it is for, so the purpose is read from
  // its function: `co2_sensor` with `heat` gives "Heater — Heat", while `timer` speaks for itself
  // and gives "Heater — Timer".
  const followsSensor = profile === "co2_sensor" || profile === "water_sensor"
  const purpose = followsSensor ? getExitFunction(exits, exit) : profile
  const label = purpose && exitProfileMeta(String(purpose)).label
  // A purpose with no label, or with the label of "disabled", adds nothing to the name.
  return label && label !== exitProfileMeta("disabled").label ? `${name} — ${t(label)}` : name
}

function explain(subref: string, t: Translate): string | undefined {
  if (exitOfManualControl(subref)) {
    return t(
      "controls.by.exit_manual",
      "Vigila esta salida: te avisa si deja de estar como la configuraste.",
    )
  }
  switch (subref) {
    case "anomaly:co2_valve":
      return t(
        "controls.by.co2_valve",
        "La válvula quedó abierta cuando no correspondía dosificar.",
      )
    case "anomaly:light":
      return t("controls.by.light", "La luz no está como debería (encendida o apagada al revés).")
    case "anomaly:co2_sensor_lost":
      return t("controls.by.co2_sensor_lost", "El equipo perdió el sensor de CO₂.")
    case "condition:device_offline":
      return t("controls.by.device_offline", "El equipo se desconectó (dejó de reportar).")
    default:
      return undefined
  }
}

/**
 * Undefined for a control without a text, so the caller can tell that there is nothing to explain.
 */
export function controlExplanation(subref: string, t: Translate) {
  const content = explain(subref, t)
  return content ? { label: t("alarms.info_what", "¿Qué es?"), content } : undefined
}

const INFO_SECTIONS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

export function controlInfoSections(t: Translate) {
  return INFO_SECTIONS.map((section) => ({
    label: t(`controls.info.labels.${section}`),
    content: t(`controls.info.${section}`),
  }))
}
