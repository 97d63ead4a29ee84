import type { User } from "firebase/auth"
import { client, isHttpError } from "@/core/http"
import { logger } from "@/core/log"
import { isSupportedLanguage } from "@/core/preferences"
import { type AuthUser, firebaseAuth } from "@/core/session"
import { i18n } from "@/i18n"
import { isMissingTenant } from "./model/rules"

const LANGUAGE_TIMEOUT_MS = 5000

export type AuthExchangeResult = {
  user: AuthUser
  access_token: string
  refresh_token?: string
}

export async function exchangeFirebaseToken(idToken: string): Promise<AuthExchangeResult> {
  const body = { firebase_token: idToken }
  try {
    return readSession((await client.post("/auth/firebase-token", body)).data)
  } catch (error) {
    if (!isHttpError(error) || error.response?.status !== 401) throw error
    if (!isMissingTenant(error.response.data?.detail)) throw error
    const session = readSession((await client.post("/auth/register", body)).data)
    await keepLanguage(session.access_token)
    return session
  }
}

/** The app takes its language from the account, and a new account knows none of the person's. */
async function keepLanguage(token: string): Promise<void> {
  const language = i18n.language?.split("-")[0]
  if (!isSupportedLanguage(language)) return
  try {
    await client.patch(
      "/user/preferences",
      { language },
      {
        timeout: LANGUAGE_TIMEOUT_MS,
        headers: { Authorization: `Bearer ${token}` },
        __caldrimoPreserveSessionOnAuthFailure: true,
        // Nobody is signed in yet who could accept terms, or whose token could be renewed.
        _termsRetry: true,
        _retry: true,
      },
    )
  } catch (error) {
    logger.warn("[auth] the new account's language wasn't saved", errorSummary(error))
  }
}

/** A hotel's sign-in page answers too, and nobody is signed in by it. */
function readSession(answer: unknown): AuthExchangeResult {
  const { user, access_token: token } = (answer ?? {}) as Partial<AuthExchangeResult>
  const isUsable = typeof token === "string" && token && user?.id && user.tenant_id
  // Without a message of its own, so that the user reads the screen's general one.
  if (!isUsable) throw new Error()
  return answer as AuthExchangeResult
}

export async function requestVerificationEmail(
  email: string,
  lang: string,
  user: User,
): Promise<void> {
  const token = await user.getIdToken()
  try {
    await client.post("/auth/send-verification-email", {
      email,
      lang,
      ...(token && { firebase_id_token: token }),
    })
  } catch (error) {
    if (isRateLimit(error)) throw error
    logger.error("[auth] branded verification request failed", errorSummary(error))
    const firebase = await firebaseAuth()
    await firebase?.sendEmailVerification(user)
  }
}

export async function requestPasswordReset(email: string, lang: string): Promise<void> {
  try {
    await client.post("/auth/send-password-reset", { email, lang })
  } catch (error) {
    if (!isRateLimit(error)) {
      logger.error("[auth] branded password reset request failed", errorSummary(error))
    }
    throw error
  }
}

const isRateLimit = (error: unknown) => isHttpError(error) && error.response?.status === 429

/** What a log may hold: no message, address or token. */
function errorSummary(error: unknown) {
  if (isHttpError(error)) {
    return { type: error.name, status: error.response?.status, code: error.code }
  }
  return { type: error instanceof Error ? error.constructor.name : typeof error }
}
