export { readableList } from "./readableList"
