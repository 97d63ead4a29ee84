import { BUILD_CONFIG, isEndToEndMode } from "@/core/config"
import { client, pathSegment } from "@/core/http"
import type { ScheduledAction } from "./model/scheduledAction"

const ACTIONS_URL = `${BUILD_CONFIG.AI_URL ?? ""}/scheduled-actions`
const loadDemo = () => import("./demoActions")

export async function listScheduledActions(
  status?: string,
  limit = 50,
): Promise<ScheduledAction[]> {
  if (isEndToEndMode()) return (await loadDemo()).listDemoActions(status, limit)
  const { data } = await client.get(ACTIONS_URL, { params: { limit, status } })
  return data.items
}

export async function confirmScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) {
    const confirmed_at = new Date().toISOString()
    return (await loadDemo()).answerDemoAction(id, { status: "confirmed", confirmed_at })
  }
  const { data } = await client.post(`${ACTIONS_URL}/${pathSegment(id)}/confirm`, {
    confirmation: true,
  })
  return data
}

export async function cancelScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) return (await loadDemo()).answerDemoAction(id, { status: "cancelled" })
  const { data } = await client.post(`${ACTIONS_URL}/${pathSegment(id)}/cancel`, {})
  return data
}
