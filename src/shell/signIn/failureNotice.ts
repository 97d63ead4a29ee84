/*
 * Turns whatever was thrown during sign-in into one translated sentence. A detail from the API
 * comes first, then a Firebase code, and last the general reason of the failure.
 */
import { failureReason } from "@/core/http"
import { getApiErrorDetail } from "@/core/log"
import { i18n, type TextKey } from "@/i18n"

/**
 * Three codes share one text, so the notice doesn't tell whether the address or the password was
 * wrong. A code that isn't listed is shown by its name through "welcome.auth_failed".
 */
const FIREBASE_NOTICES: Partial<Record<string, TextKey>> = {
  "auth/email-already-in-use": "welcome.email_in_use",
  "auth/invalid-credential": "welcome.wrong_credentials",
  "auth/wrong-password": "welcome.wrong_credentials",
  "auth/user-not-found": "welcome.wrong_credentials",
  "auth/weak-password": "welcome.weak_password",
}

/** What the user reads when signing in or signing up failed. */
export function failureNotice(error: unknown): string {
  const detail = getApiErrorDetail(error)
  if (detail) return i18n.t("welcome.login_failed", { detail })
  const code = firebaseCode(error)
  if (code === "auth/network-request-failed") {
    return i18n.t("welcome.connection_error", { message: i18n.t("common.no_answer") })
  }
  const notice = code && FIREBASE_NOTICES[code]
  if (notice) return i18n.t(notice)
  if (code) return i18n.t("welcome.auth_failed", { code })
  const message = failureReason(error)
  return message === "Unknown error"
    ? i18n.t("welcome.unexpected_error")
    : i18n.t("welcome.connection_error", { message })
}

/**
 * Takes any thrown value, null included. A code without the "auth/" prefix, such as "ERR_NETWORK",
 * gives null.
 */
export function firebaseCode(error: unknown): string | null {
  const code = (error as { code?: unknown } | null)?.code
  return typeof code === "string" && code.startsWith("auth/") ? code : null
}
