import { askAi } from "@/assistant/service/requests"
import { isEndToEndMode } from "@/core/config"
import { pathSegment } from "@/core/http"
import type { ScheduledAction } from "./model/scheduledAction"

const loadDemo = () => import("./demoActions")
const pathOf = (id: string) => `/scheduled-actions/${pathSegment(id)}`

export async function listScheduledActions(
  status?: string,
  limit = 50,
): Promise<ScheduledAction[]> {
  if (isEndToEndMode()) return (await loadDemo()).listDemoActions(status, limit)
  const { items } = await askAi<{ items: ScheduledAction[] }>("GET", "/scheduled-actions", {
    params: { limit, status },
  })
  return items
}

export async function confirmScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) {
    const confirmed_at = new Date().toISOString()
    return (await loadDemo()).answerDemoAction(id, { status: "confirmed", confirmed_at })
  }
  return askAi("POST", `${pathOf(id)}/confirm`, { data: { confirmation: true } })
}

export async function cancelScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) return (await loadDemo()).answerDemoAction(id, { status: "cancelled" })
  return askAi("POST", `${pathOf(id)}/cancel`, { data: {} })
}
