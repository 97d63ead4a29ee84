export { OrganizerPrivacySheet } from "./OrganizerPrivacySheet"
export { RemindersSection } from "./RemindersSection"
