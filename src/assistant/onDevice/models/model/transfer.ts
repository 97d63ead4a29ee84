/*
 * Works out the next status from the current one and a piece of news, without touching the store
 * or the phone. Each function returns a new status or says that the news doesn't apply, matching
 * downloads by `requestId`.
 */
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
import { isTransferring, type LocalModelStatus, type TransferState } from "./status"

export interface ModelStateEvent {
  state: LocalModelStatus["state"]
  requestId?: string
  variant?: LocalModelVariantId
  errorCode?: string | null
}

export interface ModelProgressEvent {
  requestId: string
  state?: TransferState
  downloadedBytes?: string
  totalBytes?: string
}

interface Started {
  variant: LocalModelVariantId
  requestId: string
  totalBytes: string
}

/** The phone has taken a download on. One that goes on keeps what it has. */
export function afterStart(status: LocalModelStatus, started: Started): LocalModelStatus {
  const before = status.active?.variant === started.variant ? status.active : null
  // Later spreads win: a download resumed at "500" of "2000" keeps both figures, and just the
  // request id is new. For another variant `before` is null and counting starts at "0".
  const active = { downloadedBytes: "0", ...started, ...before, requestId: started.requestId }
  return {
    ...status,
    state: "downloading",
    errorCode: null,
    active: { ...active, state: "downloading" },
  }
}

/** Null for news of another download than the one that runs. */
export function afterEvent(
  status: LocalModelStatus,
  { state, requestId, errorCode = null }: ModelStateEvent,
): LocalModelStatus | null {
  const { active } = status
  // Without a download both sides can be undefined, so news that names no request is then
  // accepted.
  if (active?.requestId !== requestId) return null
  return {
    ...status,
    state,
    errorCode,
    active: active && isTransferring(state) ? { ...active, state } : null,
  }
}

export function afterProgress(
  status: LocalModelStatus,
  { requestId, ...progress }: ModelProgressEvent,
): LocalModelStatus {
  const { active } = status
  // Late progress of an ended download returns the same object.
  return active?.requestId === requestId
    ? { ...status, active: { ...active, ...progress } }
    : status
}
