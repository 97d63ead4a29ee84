/**
 * Interprets live telemetry for the dashboard: raw values become CO₂ steps, sensor states and
 * colours. The functions are pure, with the current time passed in, and input they can't place
 * ends in a fallback. Colours come from ordered tables, blended by hue for the metrics and VPD,
 * and in fixed bands for `temp2Color`.
 */
export const CO2_STEP = { EMPTY: 0, DOSE: 1, DISPERSE: 2, GOOD: 3, VENT: 4, FAN_STOP: 5 } as const
export type Co2Step = (typeof CO2_STEP)[keyof typeof CO2_STEP]

export const SENSORS_STALE_MS = 240_000

/** A number as telemetry gives it, also as text; anything else counts as absent. */
export function readNumber(value: unknown): number | undefined {
  // Blank text is turned away first because `Number` makes 0 of it, which would pass for a
  // reading.
  if (typeof value !== "number" && (typeof value !== "string" || value.trim() === "")) {
    return undefined
  }
  const number = Number(value)
  return Number.isFinite(number) ? number : undefined
}

/**
 * Compares strictly, so the text "4" becomes EMPTY just as an unknown step does.
 */
export function normalizeCo2Step(value: unknown): Co2Step {
  const step = Object.values(CO2_STEP).find((known) => known === value)
  return step ?? CO2_STEP.EMPTY
}

export const areSensorsStale = (reportedAt: unknown, now: number): boolean =>
  typeof reportedAt === "number" && now - reportedAt > SENSORS_STALE_MS

type HueStops = readonly (readonly [value: number, hue: number])[]

const METRIC_HUES: Record<string, HueStops> = {
  temp: [
    [10, 240],
    [18, 180],
    [24, 140],
    [28, 100],
    [32, 30],
    [40, 0],
  ],
  hum: [
    [20, 0],
    [40, 40],
    [55, 140],
    [70, 200],
    [90, 220],
  ],
  co2: [
    [400, 180],
    [800, 140],
    [1200, 120],
    [1800, 60],
    [2500, 30],
    [5000, 0],
  ],
}

const VPD_HUE_STOPS: HueStops = [
  [0.2, 240],
  [0.4, 200],
  [0.7, 160],
  [0.9, 140],
  [1.2, 60],
  [1.8, 0],
]

/**
 * Finds the first stop at or above the value and blends from the one before it, so stops must
 * rise. CO₂ at 1000 lies halfway between 800 (hue 140) and 1200 (hue 120) and gets 130. Up to the
 * first stop that stop's hue holds. Above the last, `findIndex` gives -1, which `at` reads as the
 * last stop.
 */
function hueScaleColor(value: number, stops: HueStops): string {
  if (!Number.isFinite(value) || stops.length === 0) return "#ffffff"
  const next = stops.findIndex(([at]) => value <= at)
  const [highAt, highHue] = stops.at(next)!
  const [lowAt, lowHue] = next > 0 ? stops[next - 1]! : [highAt, highHue]
  const share = highAt === lowAt ? 0 : (value - lowAt) / (highAt - lowAt)
  return `hsl(${lowHue + (highHue - lowHue) * share}, 90%, 60%)`
}

export const metricColor = (kind: string, value: number): string =>
  hueScaleColor(value, METRIC_HUES[kind] ?? [])

export const vpdColor = (kpa: number): string => hueScaleColor(kpa, VPD_HUE_STOPS)

/**
 * Limits are exclusive and the first match wins, so the rows must stay in rising order; 25 itself
 * takes the colour of the 32 row.
 */
const TEMP2_COLOURS: readonly [below: number, colour: string][] = [
  [12, "hsl(210, 80%, 55%)"],
  [18, "hsl(180, 70%, 50%)"],
  [25, "hsl(140, 70%, 50%)"],
  [32, "hsl(40, 90%, 55%)"],
]

export const temp2Color = (celsius: number): string =>
  TEMP2_COLOURS.find(([below]) => celsius < below)?.[1] ?? "hsl(0, 80%, 55%)"

export type MetricStatus = "offline" | "disconnected" | undefined

/**
 * Zero counts as a disconnected sensor here, unlike in `lightSensorState`, where it is a value.
 * Numeric text does too, since `Number.isFinite` doesn't convert it.
 */
export function metricStatus(online: boolean, value: unknown, stale: boolean): MetricStatus {
  if (!online) return "offline"
  return stale || !Number.isFinite(value) || value === 0 ? "disconnected" : undefined
}

export type LightSensorState =
  { kind: "offline" | "disconnected" | "missing" } | { kind: "value"; value: number }

export function lightSensorState(
  online: boolean,
  value: unknown,
  stale: boolean,
): LightSensorState {
  if (!online) return { kind: "offline" }
  if (stale) return { kind: "disconnected" }
  return typeof value === "number" && Number.isFinite(value)
    ? { kind: "value", value }
    : { kind: "missing" }
}
