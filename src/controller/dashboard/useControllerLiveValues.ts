import { useEffect, useMemo, useReducer } from "react"
import { isOnlineRssi } from "@/controller/commands"
import { EXIT_NUMBERS } from "@/controller/fields"
import { serviceNow } from "@/core/clock"
import { useDashboardTelemetryStore, useShallowSelector } from "@/live/telemetry"
import {
  areSensorsStale,
  CO2_STEP,
  metricColor,
  normalizeCo2Step,
  readNumber,
  SENSORS_STALE_MS,
} from "./model/live"
import { type RelayState, useControllerControls } from "./useControllerControls"
import { useTelemetryPresence } from "./useTelemetryPresence"

const LIVE_FIELDS = [
  "temp_1_c",
  "humidity_rh",
  "co2_ppm",
  "temp2_c",
  "out_1_state",
  "out_2_state",
  "out_3_state",
  "out_4_state",
  "co2_step",
  "operating_mode",
  "day_mode",
  "light_raw",
  "fan_in_pct",
  "fan_out_pct",
  "light_pct",
  "wifi_rssi",
  "sensor_type",
  "sensors_reported_at",
] as const

type LiveTelemetry = Partial<Record<(typeof LIVE_FIELDS)[number], unknown>>

export function useControllerLiveValues(deviceId: string | undefined) {
  const live: LiveTelemetry = useDashboardTelemetryStore(
    useShallowSelector(({ telemetry }) =>
      Object.fromEntries(LIVE_FIELDS.map((field) => [field, telemetry[field]])),
    ),
  )
  useTelemetryPresence()

  const isOnline = isOnlineRssi(live.wifi_rssi)
  const { out_1_state, out_2_state, out_3_state, out_4_state } = live
  const relays = useMemo(
    () =>
      [out_1_state, out_2_state, out_3_state, out_4_state].map(
        (state, index): RelayState => ({
          id: EXIT_NUMBERS[index]!,
          label: `Relay ${index + 1}`,
          // What an exit did when the controller was last heard says nothing about now.
          on: isOnline && typeof state === "boolean" ? state : undefined,
        }),
      ),
    [isOnline, out_1_state, out_2_state, out_3_state, out_4_state],
  )
  const controls = useControllerControls(deviceId, relays)

  const sensorsStale = useSensorsStale(live.sensors_reported_at)

  const temperature = readNumber(live.temp_1_c)
  const humidity = readNumber(live.humidity_rh)
  const co2 = readNumber(live.co2_ppm)
  const operatingMode = readNumber(live.operating_mode)
  return {
    temperature,
    humidity,
    co2,
    temperature2: readNumber(live.temp2_c),
    tempColor: metricColor("temp", temperature ?? 0),
    humColor: metricColor("hum", humidity ?? 0),
    co2StrokeColor: metricColor("co2", co2 ?? 0),
    relays,
    co2Step: operatingMode === 1 ? normalizeCo2Step(live.co2_step) : CO2_STEP.EMPTY,
    operatingMode,
    dayMode: readNumber(live.day_mode),
    lightSensorPct: readNumber(live.light_raw),
    fanInPct: readNumber(live.fan_in_pct),
    fanOutPct: readNumber(live.fan_out_pct),
    lightPct: readNumber(live.light_pct),
    isOnline,
    wifiRssi: live.wifi_rssi ?? null,
    sensorType: live.sensor_type,
    sensorsStale,
    ...controls,
  }
}

/** Sensors that fall silent change nothing else, so nothing else would draw the change. */
function useSensorsStale(reportedAt: unknown): boolean {
  const [, redraw] = useReducer((times: number) => times + 1, 0)
  useEffect(() => {
    if (typeof reportedAt !== "number") return
    const timer = setTimeout(redraw, reportedAt + SENSORS_STALE_MS + 1 - serviceNow())
    return () => clearTimeout(timer)
  }, [reportedAt])
  return areSensorsStale(reportedAt, serviceNow())
}

export type ControllerLiveValues = ReturnType<typeof useControllerLiveValues>
