export {
  type AreaItems,
  type AreaItemsQuery,
  getOpenOrganizer,
  type OrganizerAreaItems,
  type OrganizerEventView,
  type OrganizerTaskView,
  useOrganizerQueries,
} from "./areaItems"
export { runRoomGuardedWrite } from "./guardedWrites"
export { type OrganizerStatus, useOrganizerStatusStore } from "./status"
