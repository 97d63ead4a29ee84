export { NodeSettingsSheet } from "./NodeSettingsSheet"
