import {
  type HistorySensorId,
  type HistorySeriesRef,
  historySensorRawKeys,
} from "@/history/sensors"

export interface DeviceLines {
  device: string
  sensors: HistorySensorId[]
  rawKeys: string[]
}

/** One request for each device brings all its lines. */
export function linesByDevice(series: readonly HistorySeriesRef[]): DeviceLines[] {
  const sensorsOf = new Map<string, HistorySensorId[]>()
  for (const { device, sensor } of series) {
    sensorsOf.set(device, [...(sensorsOf.get(device) ?? []), sensor])
  }
  return [...sensorsOf].map(([device, sensors]) => ({
    device,
    sensors,
    rawKeys: [...new Set(sensors.flatMap(historySensorRawKeys))].sort(),
  }))
}
