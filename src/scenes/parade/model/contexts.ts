/**
 * Names the kinds of figures and gives each app tab a set of weights for them. pickParadeContext
 * returns the set that weightOf later multiplies into a figure's spawn weight, so 1 is neutral and
 * 3 triples the chance weight.
 */
export type FigureCategory = "people" | "animals" | "vehicles" | "flying" | "weird"

/** What a screen is about decides who rather walks by. */
export interface ParadeContext {
  id: string
  categoryWeights?: Partial<Record<FigureCategory, number>>
  figureWeights?: Partial<Record<string, number>>
}

const context = (
  id: string,
  [people, animals, vehicles, flying, weird]: [number, number, number, number, number],
): ParadeContext => ({ id, categoryWeights: { people, animals, vehicles, flying, weird } })

const OVERVIEW = context("overview", [1, 1, 1, 1, 1])
const CO2_FAN = context("co2-fan", [1, 1.5, 0.4, 3, 1])

const PARADE_CONTEXT_BY_TAB = new Map([
  ["overview", OVERVIEW],
  ["rooms", context("area", [1.5, 2.2, 0.5, 1, 0.6])],
  ["devices", context("device", [1, 0.6, 2, 1.8, 2])],
  ["organizer", context("organizer", [2.5, 1, 1.2, 1, 0.5])],
  ["history", context("history", [1, 0.6, 0.4, 1, 2.5])],
  ["chat", context("ai-chat", [0.6, 1, 1, 1.6, 2.5])],
])

export function pickParadeContext(tab: string, deviceType = ""): ParadeContext {
  // Checked before the tab, so a matching device wins on whatever tab it is shown. Unknown tabs
  // get the neutral overview.
  if (/co2|fan/i.test(deviceType)) return CO2_FAN
  return PARADE_CONTEXT_BY_TAB.get(tab) ?? OVERVIEW
}
