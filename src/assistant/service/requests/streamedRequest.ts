const SERVICE_UNAVAILABLE = 503
const PAUSE_MS = 1000

/**
 * Repeats a request that the service refused before the work. After any other failure it may have
 * carried the question out: repeated, that would cost twice and propose everything twice.
 */
export async function fetchWithRetry(
  url: string,
  options: RequestInit,
  retries = 2,
): Promise<Response> {
  for (let count = 0; ; ) {
    const answer = await fetch(url, options)
    if (answer.status !== SERVICE_UNAVAILABLE || count >= retries) return answer
    count += 1
    await new Promise((resolve) => setTimeout(resolve, count * PAUSE_MS))
  }
}
