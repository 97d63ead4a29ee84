/*
 * Records consent to the terms, and rejects if the underlying request function does.
 */
import { putConsents } from "@/core/consent"

export async function putTermsConsent(): Promise<void> {
  await putConsents([{ consent_type: "terms", granted: true }])
}
