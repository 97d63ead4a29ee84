/*
 * Describes the state of the phone's models and sorts failures into a fixed set of codes. `state`
 * tells how things stand overall, while `active` holds the download in progress beside whatever
 * model is installed already.
 */
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"

export type TransferState = "downloading" | "paused" | "verifying"

export interface ModelTransfer {
  requestId: string
  variant: LocalModelVariantId
  state: TransferState
  /** Both in decimal digits. */
  downloadedBytes: string
  totalBytes: string
}

export interface LocalModelStatus {
  state: "unavailable" | "not_installed" | "installed" | "error" | TransferState
  manifestVersion: string | null
  installed: { variant: LocalModelVariantId } | null
  /**
   * A model may be installed and another on its way, so this can be set along with `installed`.
   */
  active: ModelTransfer | null
  errorCode: string | null
}

export const UNAVAILABLE_MODEL_STATUS: LocalModelStatus = {
  state: "unavailable",
  manifestVersion: null,
  installed: null,
  active: null,
  errorCode: "CONFIG_UNAVAILABLE",
}

/**
 * A paused download still counts as a transfer and keeps its `active` entry.
 */
export const isTransferring = (state: LocalModelStatus["state"]): state is TransferState =>
  state === "downloading" || state === "paused" || state === "verifying"

export const MODEL_ERROR_CODES = [
  "CONFIG_UNAVAILABLE",
  "MANIFEST_UNAVAILABLE",
  "MANIFEST_REPLAY",
  "VERIFY_FAILED",
  "PREFLIGHT_BLOCKED",
  "MOBILE_CONFIRMATION_REQUIRED",
  "NETWORK_UNAVAILABLE",
  "DOWNLOAD_FAILED",
  "BUSY",
  "UNKNOWN_REQUEST",
  "INSTALL_FAILED",
  "DELETE_FAILED",
] as const

export type ModelErrorCode = (typeof MODEL_ERROR_CODES)[number]

/** The code of a failure, given as an error or as the code itself. */
export function normalizeModelErrorCode(
  failure: unknown,
  otherwise: ModelErrorCode = "DOWNLOAD_FAILED",
): ModelErrorCode {
  const code =
    typeof failure === "string" ? failure : (failure as { code?: unknown } | null | undefined)?.code
  // Codes outside the list become `otherwise`: an error without a `code`, or null, gives
  // "DOWNLOAD_FAILED" unless the caller names another.
  return MODEL_ERROR_CODES.find((known) => known === code) ?? otherwise
}
