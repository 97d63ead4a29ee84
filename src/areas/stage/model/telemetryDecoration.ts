export const TELEMETRY_DECORATION_PREFIX = "__telemetry__"
export const IMAGE_DECORATION_ID = "__custom_image__"

const TELEMETRY_NODE_COLORS = new Map<string, string>(
  Object.entries({
    white: "#ffffff",
    black: "#111111",
    emerald: "#10b981",
    yellow: "#fbbf24",
    red: "#f87171",
    blue: "#60a5fa",
  }),
)

export function telemetryNodeColor(key: string | undefined): string {
  return TELEMETRY_NODE_COLORS.get(key ?? "white") ?? "#ffffff"
}

export interface TelemetryReference {
  /** The device's backend id, or its messaging id. */
  deviceRef: string
  metricKey: string
}

export function readTelemetryReference(catalogItemId: string): TelemetryReference | null {
  if (!catalogItemId.startsWith(TELEMETRY_DECORATION_PREFIX)) return null
  const [, deviceRef = "", metricKey = ""] = catalogItemId.split("__").filter(Boolean)
  return { deviceRef, metricKey }
}

const READING_UNITS = new Map<string, string>(
  Object.entries({
    co2_ppm: "ppm",
    temp_1_c: "°C",
    temp_2_c: "°C",
    humidity_rh: "%",
  }),
)

export function planUnit(metricKey: string): string {
  return READING_UNITS.get(metricKey) ?? ""
}

/** Controllers report the second temperature among their outputs, under another name. */
export function telemetryFieldsOf(metricKey: string): string[] {
  return metricKey === "temp_2_c" ? ["temp_2_c", "temp2_c"] : [metricKey]
}

export function formatPlanValue(value: unknown): string {
  if (typeof value === "boolean") return value ? "1" : "0"
  return typeof value === "number" && Number.isFinite(value) ? String(Math.round(value)) : "—"
}
