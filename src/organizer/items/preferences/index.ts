export { type ColumnRemoval, useArcDays, useColumnCount } from "./timelinePreferences"
export { useOrganizerPreference } from "./useOrganizerPreference"
