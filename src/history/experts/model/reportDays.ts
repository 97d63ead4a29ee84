import type { ExpertReport } from "@/history/reports"

export interface ReportDay {
  /** "today", "yesterday" or a local date such as 2026-03-01. */
  day: string
  reports: ExpertReport[]
}

function localDate(date: Date): string {
  return [
    date.getFullYear(),
    String(date.getMonth() + 1).padStart(2, "0"),
    String(date.getDate()).padStart(2, "0"),
  ].join("-")
}

export function groupReportsByDay(reports: readonly ExpertReport[], now: Date): ReportDay[] {
  const yesterday = new Date(now)
  yesterday.setDate(now.getDate() - 1)
  const names = new Map([
    [localDate(yesterday), "yesterday"],
    [localDate(now), "today"],
  ])
  const days = new Map<string, ExpertReport[]>()
  for (const report of reports.toSorted(newestFirst)) {
    const date = localDate(new Date(report.createdAt))
    const day = names.get(date) ?? date
    days.set(day, [...(days.get(day) ?? []), report])
  }
  return [...days].map(([day, found]) => ({ day, reports: found }))
}

function newestFirst(one: ExpertReport, other: ExpertReport): number {
  return one.createdAt < other.createdAt ? 1 : -Number(one.createdAt > other.createdAt)
}
