import { telemetryFieldsOf } from "@/areas/stage"

export type CanvasValue = number | boolean
export type CanvasValues = Readonly<Record<string, unknown>>

export function readCanvasValue(
  values: CanvasValues | undefined,
  metricKey: string,
): CanvasValue | undefined {
  return telemetryFieldsOf(metricKey)
    .map((field) => values?.[field])
    .find((value) => typeof value === "number" || typeof value === "boolean")
}
