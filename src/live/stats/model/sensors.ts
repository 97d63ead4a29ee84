export interface SensorMeta {
  readonly unit: string
  readonly label: string
  readonly thresholds: readonly [number, number, number, number]
}

export type CanonicalSensorKey = "temp" | "temp2" | "humidity" | "co2" | "vpd"

interface Sensor {
  aliases: string[]
  above: number
  upTo: number
  decimals: number
}

const SENSORS: Record<CanonicalSensorKey, Sensor> = {
  temp: { aliases: ["temp_c"], above: 0, upTo: 60, decimals: 1 },
  temp2: { aliases: ["temp2_c"], above: 0, upTo: 60, decimals: 1 },
  humidity: { aliases: ["humidity", "humidity_rh"], above: 0, upTo: 100, decimals: 0 },
  co2: { aliases: ["co2", "co2_ppm"], above: 100, upTo: 10_000, decimals: 0 },
  vpd: { aliases: ["vpd"], above: 0, upTo: 10, decimals: 2 },
}

const CANONICAL = new Map<string, CanonicalSensorKey>(
  (Object.keys(SENSORS) as CanonicalSensorKey[]).flatMap((key) =>
    [key, ...SENSORS[key].aliases].map((name) => [name, key] as const),
  ),
)

const CO2: SensorMeta = { unit: "ppm", label: "CO₂", thresholds: [400, 800, 1200, 1500] }
const HUMIDITY: SensorMeta = { unit: "%", label: "Humedad", thresholds: [30, 50, 70, 85] }
const OTHER: SensorMeta = { unit: "", label: "Sensor", thresholds: [0, 1, 2, 3] }

const SENSOR_META: ReadonlyMap<string, SensorMeta> = new Map<string, SensorMeta>([
  ["temp_c", { unit: "°C", label: "Temperatura", thresholds: [18, 22, 26, 30] }],
  ["temp2_c", { unit: "°C", label: "Temperatura 2", thresholds: [18, 22, 26, 30] }],
  ["co2", CO2],
  ["co2_ppm", CO2],
  ["humidity", HUMIDITY],
  ["humidity_rh", HUMIDITY],
  ["vpd", { unit: "kPa", label: "VPD", thresholds: [0.4, 0.8, 1.2, 1.6] }],
])

const SENSOR_META_KEYS: readonly string[] = [...SENSOR_META.keys()]

export function getSensorMeta(key: string): SensorMeta {
  return SENSOR_META.get(key) ?? OTHER
}

export function listSensorMetaKeys(): readonly string[] {
  return SENSOR_META_KEYS
}

export function canonicalSensorKey(key: string): CanonicalSensorKey | null {
  return CANONICAL.get(key) ?? null
}

export function sensorDecimals(key: string): number {
  const canonical = canonicalSensorKey(key)
  return canonical ? SENSORS[canonical].decimals : 1
}

export function isValidSensorValue(key: string, value: number): boolean {
  if (!Number.isFinite(value)) return false
  const canonical = canonicalSensorKey(key)
  if (!canonical) return true
  const { above, upTo } = SENSORS[canonical]
  return value > above && value <= upTo
}
