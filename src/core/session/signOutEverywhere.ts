import type { client as HttpClient } from "@/core/http"
import { signOutFirebaseSession } from "./firebaseSession"
import { noteComingEnd, noteSessionChange } from "./lastChange"
import { type BoundIdentity, isBoundIdentityCurrent } from "./model/identity"
import type { AuthState } from "./store"

let client: typeof HttpClient

/** The HTTP client reads the session, so it hands itself over instead of being imported. */
export function sendSignOutThrough(loaded: typeof HttpClient): void {
  client = loaded
}

export async function signOutEverywhere(session: () => AuthState): Promise<boolean> {
  const { token, user, firebaseUid, clearLocalSession } = session()
  if (!token) {
    clearLocalSession()
    return true
  }
  const sentAs: BoundIdentity | undefined = user
    ? { userId: user.id, tenantId: user.tenant_id, ...(firebaseUid ? { firebaseUid } : {}), token }
    : undefined

  try {
    const answer = await client.post<{ revoked?: unknown } | null>(
      "/auth/logout-global",
      {},
      {
        headers: { Authorization: `Bearer ${token}` },
        __caldrimoBoundToken: token,
        __caldrimoBoundIdentity: sentAs,
        __caldrimoPreserveSessionOnAuthFailure: true,
      },
    )
    if (answer.data?.revoked !== true) return false

    const identity = answer.config.__caldrimoBoundIdentity ?? sentAs
    if (!isBoundIdentityCurrent(identity, session())) return false
    await signOutFirebaseSession(identity?.firebaseUid)
    if (!isBoundIdentityCurrent(identity, session())) return false
    await noteComingEnd()
    if (!isBoundIdentityCurrent(identity, session())) {
      noteSessionChange(session())
      return false
    }
    clearLocalSession()
    return true
  } catch {
    return false
  }
}
