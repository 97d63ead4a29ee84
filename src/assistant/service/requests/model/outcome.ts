/** How one question to the cloud ended. */
export interface CloudTurnResult {
  kind: "COMPLETED" | "TRANSIENT_FAILURE" | "DEFINITIVE_REJECTION"
  status?: number
  finishReason?: string
}

export function classifyCloudStatus(status: number): CloudTurnResult {
  const isFinal = status >= 400 && status < 500 && status !== 408
  return { kind: isFinal ? "DEFINITIVE_REJECTION" : "TRANSIENT_FAILURE", status }
}

export class CloudHttpError extends Error {
  override name = "CloudHttpError"
  readonly status: number

  constructor(status: number, message: string) {
    super(message)
    this.status = status
  }
}

/** The caller's own text for the status, or what the service says about it. */
export async function resolveHttpErrorText(
  answer: Pick<Response, "status" | "text">,
  texts: Partial<Record<number, string>> = {},
): Promise<string> {
  const known = texts[answer.status]
  if (known) return known
  const fallback = `Error ${answer.status}`
  const body = await answer.text().catch(() => "")
  let detail: unknown
  try {
    detail = (JSON.parse(body) as { detail?: unknown } | null)?.detail
  } catch {
    // A page of whatever stands between here and the service is nothing to read.
    return body && !/^\s*</.test(body) ? body : fallback
  }
  const message =
    typeof detail === "object" && detail !== null
      ? (detail as { message?: unknown }).message
      : detail
  return message === undefined || message === null ? fallback : String(message)
}
