export { GeneralSection } from "./GeneralSection"
export { SettingsCard } from "./SettingsCard"
export { SettingsRow } from "./SettingsRow"
