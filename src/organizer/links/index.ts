/** What the areas' screens ask of the organizer. */
export { runRoomGuardedWrite } from "@/organizer/database"
export {
  type OrganizerEventView,
  type OrganizerTaskView,
  useOrganizerQueries,
} from "@/organizer/items"
export { getOpenOrganizer } from "@/organizer/runtime"
export { useOrganizerStarted } from "./useOrganizerStarted"

interface CitingItems {
  list(filter: { room_id: string }): Promise<readonly unknown[]>
}

/** As much of an open organizer as tells what cites an area. */
export interface OrganizerAreaItems {
  tasks: CitingItems
  events: CitingItems
}
