export { ChatSettingsPanel } from "./ChatSettingsPanel"
