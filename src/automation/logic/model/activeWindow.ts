import type { AutomationFlow } from "@/automation/flows"

export type ActiveWindow = Pick<AutomationFlow, "active_from" | "active_to">

/** The window that the page's address asks for; a member that isn't a number means "always". */
export type RequestedWindow = Partial<ActiveWindow>

const HOUR_MS = 3_600_000

function readMoment(text: string | null): number | null | undefined {
  if (!text) return undefined
  const moment = Number(text)
  return Number.isNaN(moment) ? null : moment
}

export const requestedWindow = (params: URLSearchParams): RequestedWindow => ({
  active_from: readMoment(params.get("from")),
  active_to: readMoment(params.get("to")),
})

/** What was asked for, else what the opened flow still has, else the hour that begins now. */
export function activeWindow(
  asked: RequestedWindow,
  opened: ActiveWindow | undefined,
  now: number,
): ActiveWindow {
  const isOver = !opened || (opened.active_to !== null && opened.active_to <= now)
  const usual = isOver ? { active_from: now, active_to: now + HOUR_MS } : opened
  return {
    active_from: asked.active_from === undefined ? usual.active_from : asked.active_from,
    active_to: asked.active_to === undefined ? usual.active_to : asked.active_to,
  }
}
