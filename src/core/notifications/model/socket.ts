import { channelsUrl, type PageAddress } from "@/core/http"

export function socketUrl(apiUrl: string, isLocal: boolean, page: PageAddress): string {
  return `${channelsUrl(apiUrl, isLocal, page)}/notifications/ws`
}

export const MAX_RECONNECTS = 10

export function reconnectDelay(attempt: number): number {
  return Math.min(2000 * 2 ** attempt, 30_000)
}
