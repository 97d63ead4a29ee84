import type { AirRole } from "./roomLayout"
import { isNonBlank, isPlainObject } from "./values"

/** The controller outputs whose level a 3D object may show. */
export const BINDABLE_OUTPUTS = ["light_pct", "fan_in_pct", "fan_out_pct"] as const
export type BindableOutput = (typeof BINDABLE_OUTPUTS)[number]

export interface OutputBinding {
  deviceId: string
  output: BindableOutput
}

function isBindableOutput(value: unknown): value is BindableOutput {
  return BINDABLE_OUTPUTS.includes(value as BindableOutput)
}

export function normalizeOutputBinding(value: unknown): OutputBinding | undefined {
  if (!isPlainObject(value)) return undefined
  const { deviceId, output } = value
  return isNonBlank(deviceId) && isBindableOutput(output) ? { deviceId, output } : undefined
}

export function normalizeAirRole(value: unknown): AirRole | undefined {
  return value === "IN" || value === "OUT" ? value : undefined
}
