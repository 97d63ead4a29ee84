import { serviceNow } from "@/core/clock"
import { Card } from "@/core/ui"
import { EXPERT_REGISTRY } from "@/history/expertRuns"
import { ExpertGlyph, type ExpertReport, VerdictBadge } from "@/history/reports"
import { type Translate, tKey, useTranslation, writtenDate } from "@/i18n"
import { groupReportsByDay } from "./model/reportDays"
import { useLongPress } from "./useLongPress"

interface ReportListProps {
  reports: readonly ExpertReport[]
  /** What a report is about, as a part of its line. */
  subjectOf: (report: ExpertReport) => string
  locale: string
  onOpen: (report: ExpertReport) => void
  onDelete: (report: ExpertReport) => void
}

export function ExpertReportDayList(props: ReportListProps) {
  const { reports, subjectOf, locale, onOpen, onDelete } = props
  const { t } = useTranslation()
  return (
    <div data-testid="reports-list" className="flex flex-col gap-5">
      {groupReportsByDay(reports, new Date(serviceNow())).map(({ day, reports: found }) => (
        <section key={day}>
          <h3 className="mb-2 text-label text-muted-foreground">{dayName(t, day, locale)}</h3>
          <Card>
            <ul className="divide-y">
              {found.map((report) => (
                <li key={report.id}>
                  <ReportRow
                    report={report}
                    subject={subjectOf(report)}
                    locale={locale}
                    onOpen={() => onOpen(report)}
                    onDelete={() => onDelete(report)}
                  />
                </li>
              ))}
            </ul>
          </Card>
        </section>
      ))}
    </div>
  )
}

function dayName(t: Translate, day: string, locale: string): string {
  if (day === "today") return t("experts.page.today", "Hoy")
  if (day === "yesterday") return t("experts.page.yesterday", "Ayer")
  return writtenDate(`${day}T12:00`, { dateStyle: "long" }, locale)
}

/** How a report is called: by its expert, as far as this version knows it. */
export function reportTitle(t: Translate, expertId: string): string {
  if (!EXPERT_REGISTRY.has(expertId)) return expertId
  return `${EXPERT_REGISTRY.get(expertId).name} · ${t(tKey(`experts.${expertId}.short`))}`
}

interface ReportRowProps {
  report: ExpertReport
  subject: string
  locale: string
  onOpen: () => void
  onDelete: () => void
}

function ReportRow({ report, subject, locale, onOpen, onDelete }: ReportRowProps) {
  const { t } = useTranslation()
  const press = useLongPress(onDelete, onOpen)
  const time = writtenDate(report.createdAt, { hour: "2-digit", minute: "2-digit" }, locale)
  return (
    <button
      type="button"
      data-testid={`report-row-${report.id}`}
      aria-keyshortcuts="Delete"
      onKeyDown={({ key }) => key === "Delete" && onDelete()}
      className="flex min-h-14 w-full touch-manipulation items-center gap-3 px-4 py-2 text-left select-none hover:bg-accent/50 focus-visible:-outline-offset-2"
      {...press}
    >
      <ExpertGlyph expertId={report.expertId} className="size-6 shrink-0 text-leaf" />
      <span className="min-w-0 flex-1">
        <span className="block truncate text-sm font-medium">
          {reportTitle(t, report.expertId)}
        </span>
        <span className="block text-xs break-words text-muted-foreground">
          <time dateTime={report.createdAt} className="tabular">
            {time}
          </time>
          {` · ${subject}`}
        </span>
      </span>
      <VerdictBadge verdict={report.verdict} />
    </button>
  )
}
