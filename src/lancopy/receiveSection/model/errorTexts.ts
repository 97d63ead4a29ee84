/*
 * Maps error codes, blocking reasons and session endings to translation keys. Codes are looked up
 * in tables, and each public function ends in a general text, so an unknown code still gives a
 * readable message. Errors from the receiver and from the shell have separate tables because the
 * same code can mean different things: BUSY has its own text for the receiver, while for the shell
 * its reason picks the text.
 */
import type { TextKey } from "@/i18n"
import { LanRequestError, ReceiverError } from "@/lancopy/desktopLink"

type Texts = Record<string, TextKey>

/**
 * Checks for own properties because codes are arbitrary strings: a plain index with "constructor"
 * would find the inherited function instead of undefined.
 */
const lookUp = (texts: Texts, code: string): TextKey | undefined =>
  Object.hasOwn(texts, code) ? texts[code] : undefined

/**
 * BUSY isn't listed here, since errorTextKey handles it before the lookup. Several codes share one
 * text where the user is told the same.
 */
const SHELL_ERRORS: Texts = {
  BUSY_RECONCILING: "settings.lan_receive.errors.reconciling",
  NETWORK_UNAVAILABLE: "settings.lan_receive.errors.no_network",
  PORT_IN_USE: "settings.lan_receive.errors.port_in_use",
  UNAVAILABLE: "settings.lan_receive.errors.unavailable",
  SESSION_ACTIVE: "settings.lan_receive.errors.session_active",
  NO_SESSION: "settings.lan_receive.errors.no_session",
  STATE_CONFLICT: "settings.lan_receive.errors.state_conflict",
  TOKEN_INVALID: "settings.lan_receive.errors.token_invalid",
  NOTHING_TO_UNDO: "settings.lan_receive.errors.nothing_to_undo",
  APPLY_FAILED: "settings.lan_receive.errors.apply_failed",
  BAD_JOURNAL: "settings.lan_receive.errors.bad_state",
  BAD_STATE: "settings.lan_receive.errors.bad_state",
  STAGING_INVALID: "settings.lan_receive.errors.check_failed",
  CHECK_FAILED: "settings.lan_receive.errors.check_failed",
  BAD_ENTRY: "settings.lan_receive.errors.check_failed",
  UNEXPECTED_STATE: "settings.lan_receive.errors.check_failed",
  UNKNOWN_HASH: "settings.lan_receive.errors.check_failed",
  BAD_MEDIA: "settings.lan_receive.errors.check_failed",
  NOT_MONOTONIC: "settings.lan_receive.errors.check_failed",
  NOT_CLEANABLE: "settings.lan_receive.errors.check_failed",
}

/**
 * A key is either a code or a code and a reason joined by one space. The joined form is needed
 * only where a reason deserves its own text; the plain code covers the rest.
 */
const RECEIVER_ERRORS: Texts = {
  DOMAIN_NOT_RECEIVED: "settings.lan_receive.errors.domain_not_received",
  NO_ACCOUNT: "settings.lan_receive.errors.no_account",
  NOTHING_SELECTED: "settings.lan_receive.errors.nothing_selected",
  BUSY: "settings.lan_receive.errors.busy",
  ALREADY_PREPARED: "settings.lan_receive.errors.already_prepared",
  NOT_PREPARED: "settings.lan_receive.errors.not_prepared",
  STAGING_NAME: "settings.lan_receive.errors.account_changed",
  BAD_BUNDLE: "settings.lan_receive.errors.bad_bundle",
  COUNTS_MISMATCH: "settings.lan_receive.errors.bad_bundle",
  HASH_MISMATCH: "settings.lan_receive.errors.hash_mismatch",
  "HASH_MISMATCH WRITTEN": "settings.lan_receive.errors.hash_written",
  PATH_CONFLICT: "settings.lan_receive.errors.path_conflict",
  MEDIA_FAILED: "settings.lan_receive.errors.media_failed",
  STAGING_FAILED: "settings.lan_receive.errors.staging_failed",
  "STAGING_FAILED AREAS_NOT_OPEN": "settings.lan_receive.errors.areas_not_open",
  AREAS_CLOSE_FAILED: "settings.lan_receive.errors.areas_close_failed",
  NOTHING_TO_RECEIVE: "settings.lan_receive.errors.nothing_to_receive",
}

/**
 * Used for the status shown in the idle view as well as for the reason of a BUSY request error.
 */
const BLOCKED: Texts = {
  SPATIAL_3D_OPEN: "settings.lan_receive.blocked.spatial",
  MODULE_INSTALL_BUSY: "settings.lan_receive.blocked.module_install",
  APP_UPDATE_RUNNING: "settings.lan_receive.blocked.update",
}

export function errorTextKey(error: unknown): TextKey {
  const internal = "settings.lan_receive.errors.internal"
  if (error instanceof ReceiverError) {
    const { code, reason } = error
    // Tries the more specific key first. STAGING_FAILED with the reason AREAS_NOT_OPEN finds its
    // own text; with another reason or none, the joined key isn't in the table and the plain
    // STAGING_FAILED applies.
    return lookUp(RECEIVER_ERRORS, `${code} ${reason}`) ?? lookUp(RECEIVER_ERRORS, code) ?? internal
  }
  // Anything that is neither of the two error classes, such as a TypeError or a thrown string,
  // gets the internal text.
  if (!(error instanceof LanRequestError)) return internal
  const { code, reason } = error
  // Must come before the table, which has CHECK_FAILED without regard to the reason and would hide
  // that the work was aborted.
  if (code === "CHECK_FAILED" && reason === "ABORTED") return "settings.lan_receive.errors.aborted"
  if (code === "BUSY") return blockedTextKey(reason ?? "")
  return lookUp(SHELL_ERRORS, code) ?? internal
}

export function blockedTextKey(code: string): TextKey {
  return lookUp(BLOCKED, code) ?? "settings.lan_receive.blocked.other"
}

/**
 * The reason matters for cancelled sessions alone. A state other than rejected, expired or
 * cancelled counts as failed, whatever the reason says.
 */
export function endTextKey(state: string, reason?: string): TextKey {
  if (state === "rejected") return "settings.lan_receive.ended.rejected"
  if (state === "expired") return "settings.lan_receive.ended.expired"
  if (state !== "cancelled") return "settings.lan_receive.ended.failed"
  if (reason === "BY_PHONE") return "settings.lan_receive.ended.by_phone"
  if (reason === "BY_DESKTOP") return "settings.lan_receive.ended.by_desktop"
  return "settings.lan_receive.ended.cancelled"
}
