import { readableRecords } from "@/core/answers"
import { BUILD_CONFIG, isEndToEndMode, isLocalServiceUrl } from "@/core/config"
import { client, pathSegment } from "@/core/http"
import { type InboxNotification, inboxNotification } from "./model/inbox"
import { socketUrl } from "./model/socket"

const DEMO: InboxNotification[] = [
  {
    id: "demo-1",
    level: "warning",
    event_type: "alarm",
    title: "Humidity above 70 %",
    body: "Flower tent",
    read_at: null,
    created_at: "2026-01-01T20:00:00Z",
  },
  {
    id: "demo-2",
    level: "info",
    event_type: "device",
    title: "Controller back online",
    body: "Seedling shelf",
    read_at: null,
    created_at: "2026-01-01T19:00:00Z",
  },
]

export async function fetchNotifications(timeout?: number): Promise<InboxNotification[]> {
  try {
    const { data } = await client.get("/notifications", { timeout })
    return readableRecords(inboxNotification, data)
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return DEMO
  }
}

export async function markNotificationRead(id: string): Promise<void> {
  try {
    await client.post(`/notifications/${pathSegment(id)}/read`)
  } catch (error) {
    if (!isEndToEndMode()) throw error
  }
}

export function notificationsSocketUrl(): string {
  const apiUrl = BUILD_CONFIG.API_URL ?? ""
  return socketUrl(apiUrl, isLocalServiceUrl(apiUrl), window.location)
}
