import { serviceNow } from "@/core/clock"
import { useAuthStore } from "@/core/session"
import {
  type ExpertReport,
  type ExpertReportStoreDeps,
  type ExpertScope,
  expertScopeFromUser,
  isSameScope,
  withReportStore,
} from "@/history/reports"
import { fetchTelemetryStats } from "@/live/stats"
import { EXPERT_REGISTRY } from "./model/registry"
import type { ExpertRunContext } from "./model/runContext"
import { type ExpertRunDeps, runExpert } from "./runExpert"

export type HistoryRunContext = Omit<ExpertRunContext, "scope">

export function runExpertFromHistory(
  context: HistoryRunContext,
  scope: ExpertScope,
  fetchStats: ExpertRunDeps["telemetry"]["fetch"] = fetchTelemetryStats,
  store?: ExpertReportStoreDeps,
): Promise<ExpertReport> {
  // A request of a run that outlives its user would be answered with the next user's rights.
  const assertSignedIn = () => {
    if (isSameScope(expertScopeFromUser(useAuthStore.getState().user), scope)) return
    throw new Error("EXPERT_USER_CHANGED")
  }
  return runExpert(
    {
      registry: EXPERT_REGISTRY,
      telemetry: {
        async fetch(request) {
          assertSignedIn()
          return fetchStats(request)
        },
      },
      reports: {
        async save(report) {
          assertSignedIn()
          await withReportStore(scope, (reports) => reports.save(report), store)
        },
      },
      clock: () => new Date(serviceNow()),
      newId: () => crypto.randomUUID(),
    },
    { ...context, scope },
  )
}
