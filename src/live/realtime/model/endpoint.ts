export interface PageAddress {
  protocol: string
  host: string
}

export function realtimeUrl(apiUrl: string, throughPage: boolean, page: PageAddress): string {
  if (throughPage) {
    return `${page.protocol === "https:" ? "wss" : "ws"}://${page.host}/api/v1/realtime`
  }
  const base = apiUrl.replace(/^http/, "ws").replace(/\/$/, "")
  const versioned = base.endsWith("/api/v1") ? base : `${base}/api/v1`
  return `${versioned}/realtime`
}

export const MAX_RETRIES = 10

export function retryDelayMs(retriesMade: number): number {
  return Math.min(2000 * 2 ** retriesMade, 30_000)
}
