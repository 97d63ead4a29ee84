/**
 * Errors for a staging database's name, journal and checkpoint, and for the checks on its
 * contents; the typed `code` tells the cases apart and also opens the message.
 */
export class StagingError extends Error {
  override readonly name = "StagingError"
  readonly code: "BAD_NAME" | "WAL_NOT_ENABLED" | "CHECKPOINT_BUSY"

  constructor(code: StagingError["code"], text: string) {
    super(`${code}: ${text}`)
    this.code = code
  }
}

export class StagingVerifyError extends Error {
  override readonly name = "StagingVerifyError"
  readonly code: "INTEGRITY" | "FOREIGN_KEYS" | "JOURNAL_MODE"

  constructor(code: StagingVerifyError["code"], text: string) {
    super(`${code}: ${text}`)
    this.code = code
  }
}
