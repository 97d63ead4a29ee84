export { readableList, readableRecords } from "./readableList"
