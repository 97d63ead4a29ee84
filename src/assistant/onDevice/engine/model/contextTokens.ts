/*
 * Settles how many context tokens a variant may run with. The caller looks up the variant's limit
 * and hands it to `checkContextTokens` with the wish of the user or the code. A refusal comes back
 * as a value with a code, a finer reason and the limit, so nothing is thrown here.
 */
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"

/** The largest context that each variant was measured to bear; "grande" was never measured. */
const LOCAL_MODEL_CONTEXT_LIMITS: Readonly<Record<LocalModelVariantId, number | null>> = {
  ligera: 8192,
  equilibrada: 4096,
  grande: null,
}

export const maxSafeContextTokensFor = (variant: LocalModelVariantId): number | null =>
  LOCAL_MODEL_CONTEXT_LIMITS[variant]

type ContextCheck =
  | { ok: true; contextTokens: number; maxSafeContextTokens: number }
  | {
      ok: false
      code: "CONTEXT_INVALID" | "CONTEXT_TOO_LARGE"
      reason: "NOT_AN_INTEGER" | "NOT_POSITIVE" | "UNMEASURED" | "ABOVE_MEASURED_MAX"
      maxSafeContextTokens: number | null
    }

export function checkContextTokens(
  requested: number | undefined,
  maxSafeContextTokens: number | null,
): ContextCheck {
  const invalid = { ok: false, code: "CONTEXT_INVALID", maxSafeContextTokens } as const
  // The request's form is judged before the limit: 0 for `grande` yields "NOT_POSITIVE", not
  // "UNMEASURED".
  if (requested !== undefined && !Number.isInteger(requested)) {
    return { ...invalid, reason: "NOT_AN_INTEGER" }
  }
  if (requested !== undefined && requested < 1) return { ...invalid, reason: "NOT_POSITIVE" }
  if (maxSafeContextTokens === null) return { ...invalid, reason: "UNMEASURED" }
  // No request means the whole limit. With 4096, undefined gives 4096 and 4097 is refused.
  const contextTokens = requested ?? maxSafeContextTokens
  return contextTokens > maxSafeContextTokens
    ? { ...invalid, code: "CONTEXT_TOO_LARGE", reason: "ABOVE_MEASURED_MAX" }
    : { ok: true, contextTokens, maxSafeContextTokens }
}
