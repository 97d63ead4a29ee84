/** The desktop shell refused or failed. */
export class LanRequestError extends Error {
  override readonly name = "LanRequestError"
  readonly code: string
  readonly reason?: string

  constructor(code: string, message: string, reason?: string) {
    super(`${code}: ${message}`)
    this.code = code
    this.reason = reason
  }
}

/** The app's own side of receiving a copy refused or failed. */
export class ReceiverError extends Error {
  override readonly name = "ReceiverError"
  readonly code: string
  readonly reason?: string

  constructor(
    code: string,
    text: string,
    { reason, cause }: { reason?: string; cause?: unknown } = {},
  ) {
    super(`${code}: ${text}`, { cause })
    this.code = code
    this.reason = reason
  }
}

/** The shell will finish or roll back by itself when the app restarts: nothing may be touched. */
export function isRetryableLanError(error: unknown): boolean {
  return (
    error instanceof LanRequestError &&
    (error.code === "APPLY_FAILED" || error.reason === "ABORTED")
  )
}

export function throwIfLanCancelled(signal?: AbortSignal): void {
  if (signal?.aborted) {
    throw new ReceiverError("CANCELLED", "el usuario canceló la preparación")
  }
}
