export { LocalAiSettingsSection } from "./LocalAiSettingsSection"
