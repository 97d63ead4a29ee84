export { ItemsStatus } from "./ItemsStatus"
export type { EventPayload, NotePayload, TaskPayload } from "./model/payloads"
export type {
  OrganizerEventView,
  OrganizerListParams,
  OrganizerNoteView,
  OrganizerTaskView,
} from "./model/views"
export {
  dismissSuccessNotice,
  type OrganizerMutations,
  useOrganizerMutations,
} from "./useOrganizerMutations"
export { type OrganizerQueriesParams, useOrganizerQueries } from "./useOrganizerQueries"
