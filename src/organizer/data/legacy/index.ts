export {
  createLegacyImporter,
  type LegacyImporter,
  type LegacyImportOptions,
  type LegacyImportReport,
} from "./importer"
export { type LegacyOrganizerSource, legacyOrganizerSource } from "./legacySource"
export { type LegacyImportRecords, parseLegacyOrganizerExport } from "./model/legacyExport"
