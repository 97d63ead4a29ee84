export { filePresence } from "./presence"
