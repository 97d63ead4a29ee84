export type { AreasRepositories } from "@/places/database"
export { AreasBlockedBanner } from "./AreasBanner"
export {
  checkpointAreas,
  getAreasNativeHandles,
  getAreasRepositories,
  giveAreasBack,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
  withholdAreas,
  writeBeforeAreasClose,
} from "./areasRuntime"
export type { LocalRoom } from "./localRoom"
export { announceAreasChange } from "./otherWindows"
export { useAreasStatusStore } from "./status"
export { useLocalRoomNames } from "./useLocalRoomNames"
export { AREAS_REPOSITORIES_UNAVAILABLE, type AreasSource, useLocalRooms } from "./useLocalRooms"
