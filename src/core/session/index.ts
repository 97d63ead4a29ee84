export {
  type FirebaseAuth,
  firebaseAuth,
  NativeAuthService,
  signOutFirebaseSession,
} from "./firebaseSession"
export { isSignInKept } from "./lastChange"
export {
  type AuthUser,
  type BoundIdentity,
  identityFromAuthState,
  isBoundIdentityCurrent,
  ownerKey,
  ownerKeyOfUser,
  type Session,
  type SignedInIdentity,
  sameIdentity,
} from "./model/identity"
export { isLikelyJwt, normalizeAuthToken } from "./model/token"
export { onUserChange } from "./onUserChange"
export { tokenStorage } from "./sessionDocument"
export { sendSignOutThrough } from "./signOutEverywhere"
export { addSignOutStep, type SignOutStep } from "./signOutSteps"
export { type AuthState, currentBoundIdentity, restoreLostSession, useAuthStore } from "./store"
