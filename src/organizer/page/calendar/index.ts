export { computeFetchRange } from "./model/fetchRange"
export { OrganizerCalendarView } from "./OrganizerCalendarView"
