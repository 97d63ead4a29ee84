export { UpdatesSection } from "./UpdatesSection"
