import { i18n } from "@/i18n"

const CODES = {
  model_unavailable: [
    "NO_MODEL",
    "OOM",
    "ABI_UNSUPPORTED",
    "VERIFY_FAILED",
    "CONTEXT_TOO_LARGE",
    "CONTEXT_INVALID",
  ],
  busy: ["BUSY"],
  cancelled: ["CANCELLED"],
  limit_reached: ["CONTEXT_BUDGET_EXCEEDED", "TOKEN_BUDGET_EXCEEDED", "MAX_ITERATIONS"],
  local_ai_not_ready: [
    "LOCAL_ASSISTANT_PROFILE_REQUIRED",
    "LOCAL_AUTHORIZATION_REQUIRED",
    "LOCAL_AI_AUTHORIZATION_NOT_GRANTED",
    "LOCAL_AI_NOT_READY",
    "POLICY_DENIED",
  ],
  proposal_rejected: ["MALFORMED_OUTPUT", "INVALID_ARGS", "CATALOG_MISMATCH", "UNKNOWN_TOOL"],
  needs_clarification: ["NEEDS_CLARIFICATION"],
  cloud_offline: ["CLOUD_OFFLINE"],
  generic: [
    "UNKNOWN_REQUEST",
    "TTFT_TIMEOUT",
    "GENERATION_TIMEOUT",
    "TOTAL_TIMEOUT",
    "LOCAL_GENERATION_NOT_STARTED",
    "INVALID_INPUT",
    "INVALID_PROMPT_INPUT",
    "INVALID_UI_CONTEXT",
    "CANONICAL_INVALID",
    "TAB_UNKNOWN",
    "LOCAL_AI_CONSENT_ACK_INVALID",
    "LOCAL_AI_CONSENT_STATE_INVALID",
    "LOCAL_AI_CONSENT_DISPATCH_FAILED",
    "LOCAL_ASSISTANT_NAME_EMPTY",
    "LOCAL_ASSISTANT_NAME_CONTROL_CHARS",
    "LOCAL_ASSISTANT_NAME_TOO_LONG",
    "LOCAL_ASSISTANT_INTERACTION_STYLE_CONTROL_CHARS",
    "LOCAL_ASSISTANT_INTERACTION_STYLE_TOO_LONG",
    "CATALOG_INVALID",
    "TOOL_SCHEMA_INVALID",
  ],
} as const

type MessageKey = keyof typeof CODES

const AI_ERROR_CODE_PATTERN = /^[A-Z][A-Z0-9_]{2,63}$/

const AI_ERROR_MESSAGE_KEYS = new Map(
  (Object.keys(CODES) as MessageKey[]).flatMap((key) =>
    CODES[key].map((code): [string, MessageKey] => [code, key]),
  ),
)

interface PresentedAiError {
  messageKey: MessageKey
  i18nKey: `ai_chat.local_ai.error.${MessageKey}`
  /** The code is one that this app knows. */
  declared: boolean
  /** The well-formed code, or nothing: texts of a conversation must not pass for one. */
  rawCode: string
}

/** What to tell the grower about a failure of the on-device assistant, which ends in a code. */
export function presentAiError(value: unknown): Readonly<PresentedAiError> {
  const rawCode = typeof value === "string" && AI_ERROR_CODE_PATTERN.test(value) ? value : ""
  const known = AI_ERROR_MESSAGE_KEYS.get(rawCode)
  const messageKey = known ?? "generic"
  return Object.freeze({
    messageKey,
    i18nKey: `ai_chat.local_ai.error.${messageKey}` as const,
    declared: known !== undefined,
    rawCode,
  })
}

/** A chat's failure: the service's own words, or the text for a code. */
export function chatErrorText(error: string): string {
  const { rawCode, i18nKey } = presentAiError(error)
  return rawCode ? i18n.t(i18nKey) : error
}
