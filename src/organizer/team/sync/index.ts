export { confirmTeamStop } from "./confirmStop"
export { createFromPayload, readLocalPayload, writeLocalPayload } from "./localItems"
export {
  type ConsentRefusal,
  readConsentAnswer,
  readStatusAnswer,
  type TeamServerStatus,
} from "./model/answers"
export { parseTeamPayload, type TeamPayload } from "./model/payload"
export { revokeTeam, sendTeamRevoke } from "./revokeTeam"
export { installTeamSync, requestTeamSync, runTeamSyncPass, type TeamSyncEnv } from "./scheduler"
export { isTeamAvailable, teamSyncEnv } from "./teamSyncEnv"
export { createTeamTransport, type SendTeamRequest, type TeamTransport } from "./transport"
