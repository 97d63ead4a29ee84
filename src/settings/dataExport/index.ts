export { DownloadDataCard } from "./DownloadDataCard"
