export type {
  OrganizerEventView,
  OrganizerListParams,
  OrganizerNoteView,
  OrganizerTaskView,
} from "./model/views"
export { type OrganizerQueriesParams, useOrganizerQueries } from "./useOrganizerQueries"
