export { OrganizerDisclosureText } from "./OrganizerDisclosureText"
export { OrganizerOpenGate } from "./OrganizerOpenGate"
