export { ItemSharing } from "./ItemSharing"
