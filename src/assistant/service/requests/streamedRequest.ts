const NON_RETRYABLE_STATUSES = new Set([401, 403, 409, 422, 429])
const PAUSE_MS = 1000

/** Repeats a request that the service failed to serve; a dead connection is the caller's matter. */
export async function fetchWithRetry(
  url: string,
  options: RequestInit,
  retries = 2,
): Promise<Response> {
  for (let count = 0; ; ) {
    const answer = await fetch(url, options)
    if (answer.ok || NON_RETRYABLE_STATUSES.has(answer.status) || count >= retries) return answer
    count += 1
    await new Promise((resolve) => setTimeout(resolve, count * PAUSE_MS))
  }
}
