import { channelsUrl, type PageAddress } from "@/core/http"

export function realtimeUrl(apiUrl: string, throughPage: boolean, page: PageAddress): string {
  return `${channelsUrl(apiUrl, throughPage, page)}/realtime`
}

export const MAX_RETRIES = 10

export function retryDelayMs(retriesMade: number): number {
  return Math.min(2000 * 2 ** retriesMade, 30_000)
}
