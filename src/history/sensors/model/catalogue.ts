export type HistorySensorId =
  "temp" | "humidity" | "co2" | "vpd" | "temp2" | "fanOut" | "fanIn" | "light" | "ambientLight"

/** Series of one family share one value scale. */
export type SensorFamily = "temp" | "hum" | "co2" | "vpd" | "pct"

export interface HistorySensor {
  readonly id: HistorySensorId
  /** The keys that controllers report it under, the preferred one first. */
  readonly keys: readonly string[]
  readonly unit: string
  readonly decimals: number
  readonly family: SensorFamily
  /** For the light theme and for the dark one. */
  readonly colors: readonly [light: string, dark: string]
  readonly isValid: (value: number) => boolean
}

const above = (low: number, high: number) => (value: number) => value > low && value <= high
const percent = (value: number) => value >= 0 && value <= 100

export const HistorySensorCatalog: readonly HistorySensor[] = [
  {
    id: "temp",
    keys: ["temp_c", "temp", "temperature_c"],
    unit: "°C",
    decimals: 1,
    family: "temp",
    colors: ["#c2411f", "#ff7a59"],
    isValid: above(0, 60),
  },
  {
    id: "humidity",
    keys: ["humidity", "humidity_rh"],
    unit: "%",
    decimals: 0,
    family: "hum",
    colors: ["#2a62c9", "#5b9bff"],
    isValid: above(0, 100),
  },
  {
    id: "co2",
    keys: ["co2", "co2_ppm"],
    unit: "ppm",
    decimals: 0,
    family: "co2",
    colors: ["#0e7d4e", "#3dd68c"],
    isValid: above(100, 10_000),
  },
  {
    // No controller reports it: it is worked out from temperature and humidity.
    id: "vpd",
    keys: [],
    unit: "kPa",
    decimals: 2,
    family: "vpd",
    colors: ["#6c43d1", "#b08cff"],
    isValid: above(0, 10),
  },
  {
    id: "temp2",
    keys: ["temp2_c"],
    unit: "°C",
    decimals: 1,
    family: "temp",
    colors: ["#9a5c00", "#f7b32b"],
    isValid: above(0, 60),
  },
  {
    id: "fanOut",
    keys: ["fan_out_pct", "fo", "output_fo"],
    unit: "%",
    decimals: 0,
    family: "pct",
    colors: ["#08708b", "#2bc8e8"],
    isValid: percent,
  },
  {
    id: "fanIn",
    keys: ["fan_in_pct", "fi", "output_fi"],
    unit: "%",
    decimals: 0,
    family: "pct",
    colors: ["#a3307a", "#f07cc4"],
    isValid: percent,
  },
  {
    id: "light",
    keys: ["light_pct", "lp", "output_lp"],
    unit: "%",
    decimals: 0,
    family: "pct",
    colors: ["#7a6200", "#f5d547"],
    isValid: percent,
  },
  {
    id: "ambientLight",
    keys: ["light_raw"],
    unit: "%",
    decimals: 0,
    family: "pct",
    colors: ["#52606e", "#cbd5e1"],
    isValid: percent,
  },
]

const BY_ID = new Map<unknown, HistorySensor>(
  HistorySensorCatalog.map((sensor) => [sensor.id, sensor]),
)

export const HISTORY_SENSOR_RAW_KEYS: readonly string[] = HistorySensorCatalog.flatMap(
  ({ keys }) => keys,
)

export function isHistorySensorId(value: unknown): value is HistorySensorId {
  return BY_ID.has(value)
}

export function getHistorySensor(id: string): HistorySensor {
  const sensor = BY_ID.get(id)
  if (!sensor) throw new Error(`sensor de History desconocido: ${id}`)
  return sensor
}

/** What to ask the service for to draw one sensor. */
export function historySensorRawKeys(id: string): readonly string[] {
  if (id !== "vpd") return getHistorySensor(id).keys
  return [...getHistorySensor("temp").keys, ...getHistorySensor("humidity").keys]
}

export function isValidHistoryValue(id: HistorySensorId, value: number): boolean {
  return Number.isFinite(value) && getHistorySensor(id).isValid(value)
}

const formats = new Map<string, Intl.NumberFormat>()

/** Formatters are slow to make, and the chart asks for one in every frame. */
export function numberFormat(locale: string, least: number, most: number): Intl.NumberFormat {
  const key = `${locale}:${least}:${most}`
  const known = formats.get(key)
  if (known) return known
  const made = new Intl.NumberFormat(locale, {
    minimumFractionDigits: least,
    maximumFractionDigits: most,
  })
  formats.set(key, made)
  return made
}

export function formatSensorValue(
  id: HistorySensorId,
  value: number | null | undefined,
  locale: string,
): string {
  if (value == null || !Number.isFinite(value)) return "—"
  const { decimals } = getHistorySensor(id)
  return numberFormat(locale, decimals, decimals).format(value)
}
