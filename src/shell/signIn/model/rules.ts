/*
 * Holds the form's rules and the reading of one service answer, as functions without state. The
 * fault functions return a text key for the caller to translate, or null when the form passes. The
 * password checks feed both the score and the registration rules, so the two can't disagree.
 */
import { regexes } from "zod/v4/core"
import type { TextKey } from "@/i18n"

export const PASSWORD_CHECKS = ["len", "upper", "lower", "number"] as const
export type PasswordCheck = (typeof PASSWORD_CHECKS)[number]

/**
 * Only ASCII letters and digits count. "abcdefgh" meets len and lower, which makes a score of 2.
 */
export function passwordChecks(password: string): Record<PasswordCheck, boolean> {
  return {
    len: password.length >= 8,
    upper: /[A-Z]/.test(password),
    lower: /[a-z]/.test(password),
    number: /[0-9]/.test(password),
  }
}

export function passwordScore(password: string): number {
  return Object.values(passwordChecks(password)).filter(Boolean).length
}

export type Credentials = {
  name: string
  email: string
  password: string
  confirmPassword: string
}

export const isEmail = (text: string) => regexes.email.test(text)

/** The message of the first rule that the form breaks. */
export function signInFault({ email, password }: Credentials): TextKey | null {
  if (!isEmail(email)) return "welcome.invalid_email"
  // The rules for new passwords don't apply here, so "abc" is let through and Firebase decides.
  return password ? null : "welcome.password_required"
}

export function registrationFault(form: Credentials): TextKey | null {
  const checks = passwordChecks(form.password)
  if (form.name.length < 2) return "welcome.name_short"
  // Spreading counts code points, so an emoji counts once towards this limit, while length above
  // counts it as two.
  if ([...form.name].length > 255) return "welcome.name_long"
  if (!isEmail(form.email)) return "welcome.invalid_email"
  if (!checks.len) return "welcome.password_short"
  if (!checks.upper) return "welcome.password_no_upper"
  if (!checks.lower) return "welcome.password_no_lower"
  if (!checks.number) return "welcome.password_no_number"
  return form.confirmPassword === form.password ? null : "welcome.passwords_differ"
}

/** The service knows the person but no account for them yet. */
export function isMissingTenant(detail: unknown): boolean {
  // A detail that isn't text gives false, and exchangeFirebaseToken then rethrows the error
  // instead of registering an account.
  if (typeof detail !== "string") return false
  return (
    detail.includes("Missing tenant_id claim") ||
    (detail.includes("Tenant ") && detail.includes(" not found"))
  )
}
