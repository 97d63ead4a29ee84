export {
  exitFunctionKey,
  exitTimerCount,
  getExitFunction,
  getExitInfo,
  getExitProfile,
} from "./model/exitLookups"
export {
  exitProfileMeta,
  type ThresholdGroup,
} from "./model/profileTable"
export {
  useExitNames,
  useExitNamesAndProfiles,
  useExitNamesOfAll,
  useExitsSetpointValues,
  useGeneralSetpointValues,
  useGeneralSettingsSave,
} from "./queries"
