import { aiUrl, usableAccessToken } from "@/assistant/service/requests"
import { answeredIdentity, client } from "@/core/http"
import { isSupportedLanguage } from "@/core/preferences"
import { currentBoundIdentity, isBoundIdentityCurrent, useAuthStore } from "@/core/session"

/** Tells the assistant which language to answer in; resolves once it has agreed. */
export async function setChatLanguage(language: string): Promise<void> {
  if (!isSupportedLanguage(language)) return
  // The assistant's refusals don't renew an expired token.
  await usableAccessToken()
  const identity = currentBoundIdentity()
  if (!identity) throw new Error("auth-identity-missing")
  const answer = await client.put(
    aiUrl("/profile/language"),
    { language },
    { __caldrimoBoundIdentity: identity, __caldrimoBoundToken: identity.token },
  )
  if (!isBoundIdentityCurrent(answeredIdentity(answer, identity), useAuthStore.getState())) {
    throw new Error("auth-identity-changed")
  }
}
