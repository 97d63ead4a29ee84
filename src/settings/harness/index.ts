export { HarnessPanels } from "./HarnessPanels"
