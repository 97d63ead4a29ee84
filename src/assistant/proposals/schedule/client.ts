import { askAi } from "@/assistant/service/requests"
import { readableRecords } from "@/core/answers"
import { isEndToEndMode } from "@/core/config"
import { pathSegment } from "@/core/http"
import { type ScheduledAction, scheduledAction } from "./model/scheduledAction"

const loadDemo = () => import("./demoActions")
const pathOf = (id: string) => `/scheduled-actions/${pathSegment(id)}`

export async function listScheduledActions(
  status?: string,
  limit = 50,
): Promise<ScheduledAction[]> {
  if (isEndToEndMode()) return (await loadDemo()).listDemoActions(status, limit)
  const { items } = await askAi<{ items?: unknown }>("GET", "/scheduled-actions", {
    params: { limit, status },
  })
  return readableRecords(scheduledAction, items)
}

/** An answer without a status doesn't say that anything has happened. */
async function answer(path: string, data: object): Promise<ScheduledAction> {
  const action = await askAi<ScheduledAction>("POST", path, { data })
  scheduledAction.pick({ status: true }).parse(action)
  return action
}

export async function confirmScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) {
    const confirmed_at = new Date().toISOString()
    return (await loadDemo()).answerDemoAction(id, { status: "confirmed", confirmed_at })
  }
  return answer(`${pathOf(id)}/confirm`, { confirmation: true })
}

export async function cancelScheduledAction(id: string): Promise<ScheduledAction> {
  if (isEndToEndMode()) return (await loadDemo()).answerDemoAction(id, { status: "cancelled" })
  return answer(`${pathOf(id)}/cancel`, {})
}
