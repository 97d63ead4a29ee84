export type { AreasRepositories } from "@/areas/database"
export { AreasBlockedBanner } from "./AreasBanner"
export {
  checkpointAreas,
  closeAreas,
  getAreasNativeHandles,
  getAreasRepositories,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
  writeBeforeAreasClose,
} from "./areasRuntime"
export type { AreasOpenEnv } from "./environment"
export { type LocalRoom, toLocalRoom } from "./localRoom"
export { type AreasStatus, useAreasStatusStore } from "./status"
export { type LocalRoomName, useLocalRoomNames } from "./useLocalRoomNames"
export {
  AREAS_REPOSITORIES_UNAVAILABLE,
  type AreasSource,
  useLocalRooms,
} from "./useLocalRooms"
