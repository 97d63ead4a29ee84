export { OrganizerTimeline } from "./OrganizerTimeline"
