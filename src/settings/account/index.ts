export { AccountSection } from "./AccountSection"
