export { exportOrganizer, restoreOrganizer, retireOrganizer } from "./recovery"
export type { SaveFile } from "./saveExportFile"
