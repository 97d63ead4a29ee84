import { signOutFirebaseSession } from "./firebaseSession"
import { type BoundIdentity, isBoundIdentityCurrent } from "./model/identity"
import type { AuthState } from "./store"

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
    // The HTTP client reads this store, so it can only be loaded once the store stands.
    const { answeredIdentity, client } = await import("@/core/http")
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

    const identity = answeredIdentity(answer, sentAs)
    if (!isBoundIdentityCurrent(identity, session())) return false
    await signOutFirebaseSession(identity?.firebaseUid)
    if (!isBoundIdentityCurrent(identity, session())) return false
    clearLocalSession()
    return true
  } catch {
    return false
  }
}
