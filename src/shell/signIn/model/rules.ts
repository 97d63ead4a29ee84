import { regexes } from "zod/v4/core"

export const PASSWORD_CHECKS = ["len", "upper", "lower", "number"] as const
export type PasswordCheck = (typeof PASSWORD_CHECKS)[number]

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
export function signInFault({ email, password }: Credentials): string | null {
  if (!isEmail(email)) return "Invalid email address"
  return password ? null : "Password is required"
}

export function registrationFault(form: Credentials): string | null {
  const checks = passwordChecks(form.password)
  if (form.name.length < 2) return "Name must be at least 2 characters"
  if ([...form.name].length > 255) return "Name must be 255 characters or fewer"
  if (!isEmail(form.email)) return "Invalid email address"
  if (!checks.len) return "Password must be at least 8 characters"
  if (!checks.upper) return "Password must contain at least one uppercase letter"
  if (!checks.lower) return "Password must contain at least one lowercase letter"
  if (!checks.number) return "Password must contain at least one number"
  return form.confirmPassword === form.password ? null : "Passwords don't match"
}

/** The service knows the person but no account for them yet. */
export function isMissingTenant(detail: unknown): boolean {
  if (typeof detail !== "string") return false
  return (
    detail.includes("Missing tenant_id claim") ||
    (detail.includes("Tenant ") && detail.includes(" not found"))
  )
}
