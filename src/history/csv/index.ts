export { CsvExportButton } from "./CsvExportButton"
