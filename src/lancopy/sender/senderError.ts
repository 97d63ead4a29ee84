/*
 * Gives the sender one error type, told apart by `code`, and a log function that leaves messages
 * out. `toSenderError` accepts only listed codes from native failures. The constructor checks
 * nothing, so the sender's own code can also use codes outside the list, such as NOTHING_TO_SEND.
 */
import { logger } from "@/core/log"

/** What the phone's native sender reports. */
const NATIVE_CODES: readonly string[] = [
  "BAD_REQUEST",
  "PROTOCOL_VERSION",
  "BAD_SECRET",
  "SECRET_EXPIRED",
  "TOKEN_INVALID",
  "TOKEN_EXPIRED",
  "IP_NOT_PAIRED",
  "IP_BLOCKED",
  "NOT_FOUND",
  "METHOD_NOT_ALLOWED",
  "SESSION_BUSY",
  "STATE_CONFLICT",
  "CANCELLED",
  "LENGTH_REQUIRED",
  "MANIFEST_INVALID",
  "PATH_INVALID",
  "UNKNOWN_HASH",
  "HASH_MISMATCH",
  "TOO_LARGE",
  "NO_SPACE",
  "INCOMPLETE",
  "INTERNAL",
  "QR_INVALID",
  "NO_LOCAL_NETWORK",
  "TLS_FINGERPRINT",
  "REDIRECT",
  "SNAPSHOT_TIMEOUT",
  "FILE_VANISHED",
  "NETWORK_LOST",
  "LEGACY_IDS",
  "USER_DECLINED",
  "PROTOCOL",
  "CANCELLED_LOCALLY",
  "SESSION_ENDED",
  "BAD_BUNDLE",
  "CAMERA_DENIED",
  "CAMERA_UNAVAILABLE",
  "UNEXPECTED",
]

/** Domain to the reason why it isn't sent. */
export type SkippedDomains = Record<string, string>

/**
 * The code doubles as the message. `reason` and `skipped` are details that only some codes carry.
 */
export class SenderError extends Error {
  override readonly name = "SenderError"
  readonly code: string
  readonly reason?: string
  readonly skipped?: SkippedDomains

  constructor(
    code: string,
    { reason, skipped }: { reason?: string; skipped?: SkippedDomains } = {},
  ) {
    super(code)
    this.code = code
    this.reason = reason
    this.skipped = skipped
  }
}

/**
 * `{ code: "NO_SPACE", data: { reason: "DISK_FULL" } }` keeps both values, while the reason "disk
 * full" is dropped and the code stays. An unlisted code, or a null failure, becomes UNEXPECTED.
 */
export function toSenderError(failure: unknown): SenderError {
  if (failure instanceof SenderError) return failure
  const { code, data } = (failure ?? {}) as { code?: unknown; data?: { reason?: unknown } }
  if (typeof code !== "string" || !NATIVE_CODES.includes(code)) return new SenderError("UNEXPECTED")
  const reason = data?.reason
  return typeof reason === "string" && /^[A-Z][A-Z_]{0,40}$/.test(reason)
    ? new SenderError(code, { reason })
    : new SenderError(code)
}

/** Names the error alone: messages may hold what the user copies. */
export function logSenderWarning(message: string, error: unknown): void {
  const { code, name } = (error ?? {}) as { code?: unknown; name?: unknown }
  // The code is preferred: a `SenderError` logs "NO_SPACE", an error without a code its name, such
  // as "TypeError".
  const known = [code, name].find(
    (text) => typeof text === "string" && /^[A-Za-z][A-Za-z0-9_-]{0,63}$/.test(text),
  )
  logger.warn(`[lan-sender] ${message}`, known ?? "unknown")
}
