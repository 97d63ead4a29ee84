import { createDeviceStoreCache, createFormStore } from "@/controller/setpoint"
import { CO2_DISPERSAL_PAIR } from "./model/co2"
import { FAN_ORDERED_PAIRS } from "./model/fan"
import { LIGHT_ORDERED_PAIRS } from "./model/light"
import {
  CO2_DEFAULTS,
  EXITS_DEFAULTS,
  type ExitsValues,
  FAN_DEFAULTS,
  GENERAL_DEFAULTS,
  LIGHT_DEFAULTS,
} from "./schemas"

function formOf<V extends object>(
  domain: string,
  defaults: V,
  savePairs: readonly (readonly [string, string])[] = [],
) {
  return createDeviceStoreCache((deviceId) =>
    createFormStore(defaults, {
      receivedOnly: true,
      savePairs,
      persistKey: `velkor-form-${domain}:${deviceId}`,
    }),
  )
}

export const useCO2Form = formOf("co2", CO2_DEFAULTS, [
  CO2_DISPERSAL_PAIR,
  ["start_co2_m", "start_co2_s"],
  ["start_fan_m", "start_fan_s"],
])
export const useFanForm = formOf("fan", FAN_DEFAULTS, FAN_ORDERED_PAIRS)
export const useLightForm = formOf("light", LIGHT_DEFAULTS, LIGHT_ORDERED_PAIRS)
export const useGeneralForm = formOf("general", GENERAL_DEFAULTS)

export const isKeyOfExit = (key: string, n: number) =>
  key.startsWith(`e${n}_`) || key.startsWith(`exit${n}_`)

const exitDefaults = (n: number): ExitsValues =>
  Object.fromEntries(Object.entries(EXITS_DEFAULTS).filter(([key]) => isKeyOfExit(key, n)))

export const useExit1Form = formOf("exit1", exitDefaults(1))
export const useExit2Form = formOf("exit2", exitDefaults(2))
export const useExit3Form = formOf("exit3", exitDefaults(3))
export const useExit4Form = formOf("exit4", exitDefaults(4))
