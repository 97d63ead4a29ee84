import type { LogicNodeData, PortType } from "./types"

export type PortSide = "in" | "out"

/** Several wires into one port are told apart by a number behind its id. */
export const stripPortSuffix = (port: string) => port.replace(/-\d+$/, "")

const portsOf = ({ io }: LogicNodeData, side: PortSide) => (side === "out" ? io.outputs : io.inputs)

/** The port that a wire end means: the named one, else the first of its side. */
export function resolvePort(
  data: LogicNodeData | undefined,
  handle: string | null | undefined,
  side: PortSide,
): string | undefined {
  if (handle) return stripPortSuffix(handle)
  return data && portsOf(data, side)[0]?.id
}

export function portTypeOf(
  data: LogicNodeData,
  handle: string | null | undefined,
  side: PortSide,
): PortType | undefined {
  const id = resolvePort(data, handle, side)
  return portsOf(data, side).find((port) => port.id === id)?.type
}

export function isPortTypeCompatible(output: PortType, input: PortType): boolean {
  if (output === input || output === "ANY" || input === "ANY") return true
  return output === "BOOLEAN" && input === "FLOAT"
}

export type SensorKind = "co2" | "temp" | "humidity" | "light"

export function sensorKindOfKey(entityKey: unknown): SensorKind | undefined {
  if (typeof entityKey !== "string") return undefined
  const key = entityKey.toLowerCase()
  if (key.includes("co2")) return "co2"
  if (key.includes("humid") || /_rh(_|$)/.test(key)) return "humidity"
  if (key.includes("temp")) return "temp"
  return /light|lux|par/.test(key) ? "light" : undefined
}

const CLIMATE_INPUTS = new Map<string, SensorKind>([
  ["co2", "co2"],
  ["temp", "temp"],
  ["temperature", "temp"],
  ["humidity", "humidity"],
])

const MOISTURE_VARIANTS: unknown[] = ["humidifier", "dehumidifier"]

/** The only kind of sensor that makes sense at an input, where there is one. */
export function expectedSensorKind(
  capabilityId: string,
  inputPort: string,
  subtype?: unknown,
): SensorKind | undefined {
  const port = inputPort.toLowerCase()
  switch (capabilityId) {
    case "logic.co2_controller":
    case "logic.fan":
      return CLIMATE_INPUTS.get(port)
    case "logic.thermostat":
      if (port === "outside") return "temp"
      if (port !== "sensor") return undefined
      return MOISTURE_VARIANTS.includes(subtype) ? "humidity" : "temp"
    case "logic.lighting":
      return port === "temperature" ? "temp" : undefined
    default:
      return undefined
  }
}
