export { GeneralSection } from "./GeneralSection"
export { PreferenceSaveStatus } from "./PreferenceSaveStatus"
export { usePreferenceSave } from "./usePreferenceSave"
