export { OrganizerPrivacySheet } from "./OrganizerPrivacySheet"
export { RemindersSection } from "./RemindersSection"
export { TeamPrivacySection } from "./TeamPrivacySection"
