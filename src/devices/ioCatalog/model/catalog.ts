/**
 * Lists the inputs and outputs of each controller model as pairs of a telemetry key and an English
 * label, looked up by dashboard id. An id that isn't in the map gives undefined.
 */
export interface DeviceIoPoint {
  readonly key: string
  readonly label: string
}

/** Analog inputs and outputs, digital inputs and outputs. */
export interface DeviceIo {
  readonly ai: readonly DeviceIoPoint[]
  readonly ao: readonly DeviceIoPoint[]
  readonly di: readonly DeviceIoPoint[]
  readonly do: readonly DeviceIoPoint[]
}

/**
 * One object shared by all five models below, so a change here reaches each of them. The keys must
 * be spelled as in the telemetry, uneven as they are: temp_1_c but temp2_c. light_raw is the
 * sensor, light_pct the output.
 */
const CLIMATE_CONTROLLER: DeviceIo = {
  ai: [
    { key: "temp_1_c", label: "Temperature 1" },
    { key: "temp2_c", label: "Temperature 2" },
    { key: "humidity_rh", label: "Humidity" },
    { key: "co2_ppm", label: "CO₂" },
    { key: "light_raw", label: "Light sensor" },
  ],
  ao: [
    { key: "fan_in_pct", label: "Intake fan" },
    { key: "fan_out_pct", label: "Exhaust fan" },
    { key: "light_pct", label: "Light" },
  ],
  di: [],
  do: [
    { key: "out_1_state", label: "Exit 1" },
    { key: "out_2_state", label: "Exit 2" },
    { key: "out_3_state", label: "Exit 3" },
    { key: "out_4_state", label: "Exit 4" },
  ],
}

/** What each controller model offers, by its dashboard id. */
export const DEVICE_IO_CATALOG = new Map<string, DeviceIo>(
  Object.entries({
    velkor_co2_fan_32a: CLIMATE_CONTROLLER,
    velkor_fan_32a: CLIMATE_CONTROLLER,
    velkor_morvik_ec: CLIMATE_CONTROLLER,
    velkor_morvik_ac_ec: CLIMATE_CONTROLLER,
    tavrin_ac_ec: CLIMATE_CONTROLLER,
  }),
)
