import { serviceNow } from "@/core/clock"
import { renewAccessToken } from "@/core/http"
import { logger } from "@/core/log"
import { normalizeAuthToken, tokenStorage } from "@/core/session"

function hasExpired(token: string): boolean {
  try {
    const claims = (token.split(".")[1] ?? "").replace(/-/g, "+").replace(/_/g, "/")
    const { exp } = JSON.parse(atob(claims)) as { exp?: unknown }
    return typeof exp === "number" && exp * 1000 <= serviceNow()
  } catch {
    return false
  }
}

/**
 * The signed-in user's token. The assistant's refusals neither renew it nor sign anybody out, so an
 * expired one is renewed before it is sent.
 */
export async function usableAccessToken(): Promise<string | null> {
  const token = normalizeAuthToken(tokenStorage.getToken())
  if (!token || !hasExpired(token)) return token
  try {
    return await renewAccessToken()
  } catch (error) {
    logger.warn("[ai] the expired token could not be renewed", error)
    return normalizeAuthToken(tokenStorage.getToken())
  }
}
