export {
  clearLocalAiAuthorization,
  getLocalAiAuthorization,
  grantLocalAiAuthorizationThen,
  isLocalAiAuthorized,
  LOCAL_AI_POLICY_VERSION,
  type LocalAiAuthorization,
  setLocalAiAuthorization,
  subscribeLocalAiAuthorization,
} from "./authorization"
export {
  getLocalAiConsentManager,
  type LocalAiConsentManager,
  setLocalAiConsentManager,
} from "./consentManager"
export {
  LOCAL_AI_GRANT_TTL_MS,
  LOCAL_AI_LOCAL_REVISIONS_KEY,
  LOCAL_AI_SERVER_REVISIONS_KEY,
  type LocalAiPendingConsent,
  localAiIdentityKey,
  readConsentMap,
  readPendingLocalAiConsents,
  writeConsentMap,
  writePendingLocalAiConsents,
} from "./consentRecords"
export {
  buildLocalAiConsentRequest,
  fetchLocalAiConsentState,
  LOCAL_AI_CONSENT_TYPE,
  LocalAiConsentDispatchError,
  type LocalAiConsentRequest,
  putLocalAiConsent,
  verifyLocalAiConsent,
} from "./consentTransport"
