export { PrivacySection } from "./PrivacySection"
