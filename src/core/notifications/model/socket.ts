const PATH = "/notifications/ws"

/** The address of the notifications socket beside a REST base address. */
export function socketUrl(
  apiUrl: string,
  isLocal: boolean,
  page: { protocol: string; host: string },
): string {
  if (isLocal) {
    return `${page.protocol === "https:" ? "wss" : "ws"}://${page.host}/api/v1${PATH}`
  }
  const url = apiUrl.replace(/^http/, "ws").replace(/\/$/, "")
  return url.endsWith("/api/v1") ? `${url}${PATH}` : `${url}/api/v1${PATH}`
}

export const MAX_RECONNECTS = 10

export function reconnectDelay(attempt: number): number {
  return Math.min(2000 * 2 ** attempt, 30_000)
}
