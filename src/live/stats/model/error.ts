export type TelemetryErrorCode = "SCHEMA_MISMATCH" | "TIMEOUT" | "HTTP" | "OFFLINE" | "UNKNOWN"

export class TelemetryError extends Error {
  override readonly name = "TelemetryError"
  readonly code: TelemetryErrorCode
  readonly details: Record<string, unknown> | undefined

  constructor(code: TelemetryErrorCode, details?: Record<string, unknown>) {
    super(code)
    this.code = code
    this.details = details
  }
}
