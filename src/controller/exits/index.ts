export {
  type ExitInfo,
  exitFunctionKey,
  exitTimerCount,
  getExitFunction,
  getExitInfo,
  getExitProfile,
} from "./model/exitLookups"
export { METRIC_COLORS } from "./model/metricColors"
export {
  EXIT_PROFILE_TABLE,
  type ExitProfileMeta,
  exitProfileMeta,
  type ThresholdGroup,
} from "./model/profileTable"
export {
  type ExitNamesAndProfiles,
  useExitNames,
  useExitNamesAndProfiles,
  useExitsSetpointValues,
  useGeneralSetpointValues,
  useGeneralSettingsSave,
} from "./queries"
