import { useCallback, useEffect, useMemo, useState } from "react"
import { useAuthStore } from "@/core/session"
import {
  type ExpertReport,
  type ExpertScope,
  expertScopeFromUser,
  isSameScope,
  withReportStore,
} from "@/history/reports"

export interface ExpertReportSource {
  list: (scope: ExpertScope) => Promise<ExpertReport[]>
  remove: (scope: ExpertScope, id: string) => Promise<void>
}

export const STORED_REPORTS: ExpertReportSource = {
  list: (scope) => withReportStore(scope, (reports) => reports.list()),
  remove: (scope, id) => withReportStore(scope, (reports) => reports.remove(id)),
}

type Reports =
  { kind: "loading" } | { kind: "failed" } | { kind: "known"; reports: readonly ExpertReport[] }

/** The reports of whoever is signed in: those of the user before are gone at once. */
export function useExpertReports(source: ExpertReportSource) {
  const user = useAuthStore((state) => state.user)
  const scope = useMemo(() => expertScopeFromUser(user), [user])
  const [loaded, setLoaded] = useState<{ scope: ExpertScope; answer: Reports } | null>(null)

  const load = useCallback(async () => {
    if (!scope) return
    const answer = await source.list(scope).then(
      (reports): Reports => ({ kind: "known", reports }),
      (): Reports => ({ kind: "failed" }),
    )
    const current = expertScopeFromUser(useAuthStore.getState().user)
    if (isSameScope(current, scope)) setLoaded({ scope, answer })
  }, [scope, source])
  useEffect(() => void load(), [load])

  const remove = async (report: ExpertReport) => {
    if (!scope || !isSameScope(report.scope, scope)) return
    await source.remove(scope, report.id)
    await load()
  }
  const known: Reports = scope ? { kind: "loading" } : { kind: "known", reports: [] }
  const isOwn = loaded !== null && isSameScope(loaded.scope, scope)
  return { ...(isOwn ? loaded.answer : known), scope, load, remove }
}
