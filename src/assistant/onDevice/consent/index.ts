export { isLocalAiAuthorized, subscribeLocalAiAuthorization } from "./authorization"
export { localAiIdentityKey } from "./consentRecords"
export {
  grantLocalAiAuthorization,
  isLocalAiAuthorizationCurrent,
  revokeLocalAiAuthorization,
} from "./decisions"
export { installLocalAiConsentSync } from "./installConsentSync"
