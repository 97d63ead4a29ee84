export { filePresence } from "./filePresence"
