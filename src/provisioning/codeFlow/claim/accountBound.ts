/*
 * Runs a plugin call with the account's token and repeats it once with a renewed one after
 * CLAIM_AUTH_EXPIRED. The session is read afresh around each step, so a change of account ends in
 * CLAIM_ACCOUNT_CHANGED.
 */
import { refreshAuthForV3 } from "@/core/http"
import { useAuthStore } from "@/core/session"

function sessionOf(accountId: string) {
  const { user, token, refreshToken, firebaseUid } = useAuthStore.getState()
  if (user?.id !== accountId || !token) throw new Error("CLAIM_ACCOUNT_CHANGED")
  return { user, token, refreshToken, firebaseUid }
}

/** The plugin talks to the service itself, and can't renew the token that it is given. */
export async function runAccountBound<Answer>(
  accountId: string,
  call: (token: string) => Promise<Answer>,
): Promise<Answer> {
  try {
    return await call(sessionOf(accountId).token)
  } catch (error) {
    const expired = error instanceof Error && error.message === "CLAIM_AUTH_EXPIRED"
    if (!expired || !useAuthStore.getState().refreshToken) throw error
  }
  const { user, token, firebaseUid } = sessionOf(accountId)
  const renewed = await refreshAuthForV3({
    userId: accountId,
    tenantId: user.tenant_id,
    ...(firebaseUid ? { firebaseUid } : {}),
    token,
  })
  // Called for its check alone: the account may have changed during the renewal, and the call must
  // not go out then.
  sessionOf(accountId)
  return call(renewed)
}
