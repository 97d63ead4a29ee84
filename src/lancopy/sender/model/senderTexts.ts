/*
 * Turns the codes of a copy into translation keys. Each exported function searches one table
 * through `lookUp` and brings its own fallback key, so an unknown code still gets a text.
 */
import type { TextKey } from "@/i18n"

/**
 * Any string is accepted as a code, so the type checker won't notice one that a table lacks; it
 * shows the fallback text at run time.
 */
type Texts = Record<string, TextKey>

/**
 * UNAVAILABLE is also what the flow fills in when the desktop gave no answer for a domain.
 */
const SKIPPED: Texts = {
  ACCOUNT_MISMATCH: "settings.lan_sync.skipped.account_mismatch",
  SCHEMA_MISMATCH: "settings.lan_sync.skipped.schema_mismatch",
  SCHEMA_FUTURE: "settings.lan_sync.skipped.schema_future",
  UNAVAILABLE: "settings.lan_sync.skipped.unavailable",
  UNSUPPORTED_KIND: "settings.lan_sync.skipped.unsupported_kind",
  LEGACY_IDS: "settings.lan_sync.skipped.legacy_ids",
}

/**
 * The names are those that `writeLanBundle` pushes: a LEGACY_IDS refusal arrives here as
 * AREAS_LEGACY_IDS.
 */
const WARNINGS: Texts = {
  AREAS_UNSUPPORTED_KIND: "settings.lan_sync.warnings.areas_unsupported",
  AREAS_LEGACY_IDS: "settings.lan_sync.warnings.areas_legacy_ids",
}

/**
 * These are reasons, not error codes: a DESKTOP_ENDED error carries its reason in a separate
 * field.
 */
const ENDED: Texts = {
  SAS_REJECTED: "settings.lan_sync.ended.sas_rejected",
  BY_DESKTOP: "settings.lan_sync.ended.by_desktop",
  BY_PHONE: "settings.lan_sync.ended.by_phone",
  PREPARE_FAILED: "settings.lan_sync.ended.prepare_failed",
  VERIFY_FAILED: "settings.lan_sync.ended.verify_failed",
}

/**
 * Several codes share one text, such as TOKEN_EXPIRED and IP_NOT_PAIRED, which read as a lost
 * network. UNEXPECTED has no entry and relies on the fallback. CANCELLED_LOCALLY has none either,
 * since the controller shows it as a cancelled copy and not as a failure.
 */
const ERRORS: Texts = {
  QR_INVALID: "settings.lan_sync.errors.qr_invalid",
  CAMERA_DENIED: "settings.lan_sync.errors.camera_denied",
  CAMERA_UNAVAILABLE: "settings.lan_sync.errors.camera_unavailable",
  NO_LOCAL_NETWORK: "settings.lan_sync.errors.no_local_network",
  TLS_FINGERPRINT: "settings.lan_sync.errors.tls_fingerprint",
  REDIRECT: "settings.lan_sync.errors.protocol",
  PROTOCOL: "settings.lan_sync.errors.protocol",
  PROTOCOL_VERSION: "settings.lan_sync.errors.protocol",
  BAD_SECRET: "settings.lan_sync.errors.secret_expired",
  SECRET_EXPIRED: "settings.lan_sync.errors.secret_expired",
  SESSION_BUSY: "settings.lan_sync.errors.session_busy",
  IP_BLOCKED: "settings.lan_sync.errors.ip_blocked",
  CANCELLED: "settings.lan_sync.errors.cancelled_by_desktop",
  USER_DECLINED: "settings.lan_sync.errors.user_declined",
  NETWORK_LOST: "settings.lan_sync.errors.network_lost",
  TOKEN_EXPIRED: "settings.lan_sync.errors.network_lost",
  TOKEN_INVALID: "settings.lan_sync.errors.network_lost",
  IP_NOT_PAIRED: "settings.lan_sync.errors.network_lost",
  SESSION_ENDED: "settings.lan_sync.errors.session_ended",
  DESKTOP_ENDED: "settings.lan_sync.errors.desktop_ended",
  FILE_VANISHED: "settings.lan_sync.errors.file_vanished",
  TOO_LARGE: "settings.lan_sync.errors.too_large",
  NO_SPACE: "settings.lan_sync.errors.no_space",
  LEGACY_IDS: "settings.lan_sync.errors.legacy_ids",
  SNAPSHOT_TIMEOUT: "settings.lan_sync.errors.snapshot_timeout",
  STORAGE_FAILED: "settings.lan_sync.errors.storage_failed",
  NOTHING_TO_SEND: "settings.lan_sync.errors.nothing_to_send",
  HASH_MISMATCH: "settings.lan_sync.errors.not_received",
  INCOMPLETE: "settings.lan_sync.errors.not_received",
  MANIFEST_INVALID: "settings.lan_sync.errors.not_received",
  PATH_INVALID: "settings.lan_sync.errors.not_received",
  UNKNOWN_HASH: "settings.lan_sync.errors.not_received",
  BAD_REQUEST: "settings.lan_sync.errors.not_received",
  BAD_BUNDLE: "settings.lan_sync.errors.not_received",
  STATE_CONFLICT: "settings.lan_sync.errors.not_received",
  LENGTH_REQUIRED: "settings.lan_sync.errors.not_received",
  NOT_FOUND: "settings.lan_sync.errors.not_received",
  METHOD_NOT_ALLOWED: "settings.lan_sync.errors.not_received",
  INTERNAL: "settings.lan_sync.errors.not_received",
}

/** Codes come from other devices: only the table's own names count. */
const lookUp = (texts: Texts, code: string | undefined, otherwise: TextKey): TextKey =>
  (code !== undefined && Object.hasOwn(texts, code) && texts[code]) || otherwise

/**
 * The code "constructor" gives `skipped.other`, although a bare `texts[code]` would find the
 * inherited function.
 */
export const skipTextKey = (reason: string) =>
  lookUp(SKIPPED, reason, "settings.lan_sync.skipped.other")
export const warningTextKey = (warning: string) =>
  lookUp(WARNINGS, warning, "settings.lan_sync.warnings.other")
/**
 * The reason may be absent, and then the fallback is used.
 */
export const endTextKey = (reason?: string) =>
  lookUp(ENDED, reason, "settings.lan_sync.ended.other")
export const errorTextKey = (code: string) =>
  lookUp(ERRORS, code, "settings.lan_sync.errors.unexpected")
