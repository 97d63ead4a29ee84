export { writtenCounts } from "./model/writtenCounts"
export { OrganizerDisclosureText } from "./OrganizerDisclosureText"
export { OrganizerOpenGate } from "./OrganizerOpenGate"
