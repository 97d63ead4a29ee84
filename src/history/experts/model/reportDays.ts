import { format, subDays } from "date-fns"
import type { ExpertReport } from "@/history/reports"

export interface ReportDay {
  /** "today", "yesterday" or a local date such as 2026-03-01. */
  day: string
  reports: ExpertReport[]
}

const localDate = (date: Date | string) => format(date, "yyyy-MM-dd")

export function groupReportsByDay(reports: readonly ExpertReport[], now: Date): ReportDay[] {
  const names = new Map([
    [localDate(subDays(now, 1)), "yesterday"],
    [localDate(now), "today"],
  ])
  const days = new Map<string, ExpertReport[]>()
  for (const report of reports.toSorted(newestFirst)) {
    const date = localDate(report.createdAt)
    const day = names.get(date) ?? date
    days.set(day, [...(days.get(day) ?? []), report])
  }
  return [...days].map(([day, found]) => ({ day, reports: found }))
}

function newestFirst(one: ExpertReport, other: ExpertReport): number {
  return one.createdAt < other.createdAt ? 1 : -Number(one.createdAt > other.createdAt)
}
