export { useExitsForm } from "./exitsForm"
export {
  useCO2Form,
  useExit1Form,
  useExit2Form,
  useExit3Form,
  useExit4Form,
  useFanForm,
  useGeneralForm,
  useLightForm,
} from "./forms"
export { CO2_FIELD_SPECS } from "./model/co2"
export {
  EXIT_NAME_KEYS,
  EXIT_NUMBERS,
  EXIT_PROFILE_OPTIONS,
  EXIT_TIMER_COUNT,
  EXITS_FIELD_SPECS,
  exitNameKey,
} from "./model/exits"
export {
  buildExitTimerPayload,
  DISABLED_EXIT_TIMER,
  EXIT_TIMER_FIELDS,
  type ExitTimer,
  exitTimerKey,
  parseExitTimerSchedule,
  timerForSave,
} from "./model/exitTimers"
export { FAN_FIELD_SPECS, FAN_ORDERED_PAIRS } from "./model/fan"
export { GENERAL_FIELD_SPECS } from "./model/general"
export { LIGHT_FIELD_SPECS, LIGHT_ORDERED_PAIRS } from "./model/light"
export {
  completeCo2Patch,
  fillKeyGroups,
} from "./model/rules"
export {
  co2fan_setpoint_keys,
  type SetpointCategory,
  type SetpointKeyRow,
  type SetpointRange,
} from "./model/setpointKeys"
export {
  CO2_KEYS,
  type Co2Values,
  co2PartialSchema,
  co2ReportedSchema,
  EXITS_KEYS,
  type ExitsValues,
  exitsValidationSchema,
  FAN_KEYS,
  type FanValues,
  fanPartialSchema,
  fanReportedSchema,
  GENERAL_KEYS,
  type GeneralValues,
  generalReportedSchema,
  LIGHT_KEYS,
  type LightValues,
  lightPartialSchema,
  lightReportedSchema,
} from "./schemas"
export {
  CO2_UPDATE_KEYS,
  EXIT_UPDATE_KEYS,
  FAN_UPDATE_KEYS,
  GENERAL_UPDATE_KEYS,
  LIGHT_UPDATE_KEYS,
  updateCO2,
  updateExitNames,
  updateExits,
  updateFan,
  updateGeneral,
  updateLight,
} from "./updaters"
