import { create } from "zustand"
import { signOutFirebaseSession } from "./firebaseSession"
import { lostSession, noteSessionChange } from "./lastChange"
import {
  type AuthUser,
  type BoundIdentity,
  boundIdentityOf,
  membersOf,
  ownerKeyOfUser,
  type Session,
  SIGNED_OUT,
} from "./model/identity"
import {
  forgetRefusedSession,
  readSessionDocument,
  SESSION_KEY,
  writeSessionDocument,
} from "./sessionDocument"
import { signOutEverywhere } from "./signOutEverywhere"
import { withSignOutSteps } from "./signOutSteps"

export interface AuthState extends Session {
  setAuth(user: AuthUser, token: string, refreshToken?: string, firebaseUid?: string): void
  setUser(user: AuthUser): void
  setToken(token: string): void
  clearLocalSession(): void
  logout(): void
  /** Revokes the session on the service first; false when the session stays. */
  logoutGlobal(): Promise<boolean>
}

export const useAuthStore = create<AuthState>((set, get) => {
  function change(members: Partial<Session>) {
    const session = membersOf({ ...get(), ...members })
    // Subscribers send requests, and those take their token from the stored document.
    writeSessionDocument(session)
    if (ownerKeyOfUser(session.user) !== ownerKeyOfUser(get().user)) noteSessionChange(session)
    set(members)
  }
  const clearLocalSession = () => change(SIGNED_OUT)
  let signingOut: Promise<boolean> | null = null

  return {
    ...restoredSession(),
    setAuth: (user, token, refreshToken, firebaseUid) =>
      change({
        user,
        token,
        refreshToken: refreshToken ?? null,
        firebaseUid: firebaseUid ?? null,
        isAuthenticated: true,
      }),
    setUser: (user) => change({ user }),
    setToken: (token) => change({ token }),
    clearLocalSession,
    logout: clearLocalSession,
    logoutGlobal() {
      signingOut ??= withSignOutSteps(() => signOutEverywhere(get)).finally(() => {
        signingOut = null
      })
      return signingOut
    },
  }
})

function restoredSession(): Session {
  return { ...SIGNED_OUT, ...readSessionDocument() }
}

/** To be waited for before the first screen and any of the user's databases. */
export async function restoreLostSession(): Promise<void> {
  const session = await lostSession()
  if (!session) return
  const { firebaseUid } = useAuthStore.getState()
  writeSessionDocument(session)
  useAuthStore.setState(session)
  if (firebaseUid && firebaseUid !== session.firebaseUid) void signOutFirebaseSession(firebaseUid)
}

// Another tab renewed the token, signed out or signed in: going on with this tab's copy would use
// a replaced token and write the ended session back.
if (typeof window !== "undefined") {
  window.addEventListener("storage", (event) => {
    if (event.key !== SESSION_KEY && event.key !== null) return
    forgetRefusedSession()
    useAuthStore.setState(restoredSession())
    // To the next start a storage that somebody has cleared looks like one that was written too late.
    if (event.key === null) noteSessionChange(restoredSession())
  })
}

export function currentBoundIdentity(): BoundIdentity | null {
  return boundIdentityOf(useAuthStore.getState())
}
