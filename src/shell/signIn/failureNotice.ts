import { failureReason } from "@/core/http"
import { getApiErrorDetail } from "@/core/log"
import { i18n } from "@/i18n"

const FIREBASE_NOTICES: Partial<Record<string, string>> = {
  "auth/email-already-in-use": "Email already in use",
  "auth/invalid-credential": "Invalid email or password",
  "auth/wrong-password": "Invalid email or password",
  "auth/user-not-found": "Invalid email or password",
  "auth/weak-password": "Password is too weak",
}

/** What the user reads when signing in or signing up failed. */
export function failureNotice(error: unknown): string {
  const detail = getApiErrorDetail(error)
  if (detail) return i18n.t("welcome.login_failed", { detail })
  const code = firebaseCode(error)
  if (code === "auth/network-request-failed") {
    return i18n.t("welcome.connection_error", { message: i18n.t("common.no_answer") })
  }
  if (code) return FIREBASE_NOTICES[code] ?? i18n.t("welcome.auth_failed", { code })
  const message = failureReason(error)
  return message === "Unknown error"
    ? i18n.t("welcome.unexpected_error")
    : i18n.t("welcome.connection_error", { message })
}

export function firebaseCode(error: unknown): string | null {
  const code = (error as { code?: unknown } | null)?.code
  return typeof code === "string" && code.startsWith("auth/") ? code : null
}
