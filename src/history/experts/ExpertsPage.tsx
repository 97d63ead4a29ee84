import { FileSearch } from "lucide-react"
import { useState } from "react"
import { Link } from "react-router"
import { toast } from "sonner"
import { Button, Card, EmptyState, ErrorState, PageHeader, Spinner } from "@/core/ui"
import { EXPERT_REGISTRY, type ExpertDefinition } from "@/history/expertRuns"
import { ExpertGlyph, type ExpertReport, ExpertReportSheet, isSameScope } from "@/history/reports"
import { tKey, useTranslation } from "@/i18n"
import { useLocalRooms } from "@/places/runtime"
import { ExpertReportDayList, reportTitle } from "./ExpertReportDayList"
import { ALL_REPORTS, matchesFilter, ReportFilters } from "./ReportFilters"
import { STORED_REPORTS, useExpertReports } from "./useExpertReports"
import { useReportSubject } from "./useReportSubject"

export function ExpertsPage({ source = STORED_REPORTS }) {
  const { t, i18n } = useTranslation()
  const { rooms, isLoading: areAreasUnknown } = useLocalRooms()
  const { deviceNamesOf, subjectOf } = useReportSubject()
  const stored = useExpertReports(source)
  const [filter, setFilter] = useState(ALL_REPORTS)
  const [opened, setOpened] = useState<ExpertReport | null>(null)
  const areaName = (id: string | null) =>
    rooms.find(({ room_id }) => room_id === id)?.name ??
    (areAreasUnknown ? "…" : t("history.v2.no_area", "Sin área"))
  const reports = stored.kind === "known" ? stored.reports : []
  const shown = reports.filter((report) => matchesFilter(report, filter))

  const askAndDelete = async (report: ExpertReport) => {
    if (!window.confirm(t("experts.page.delete_confirm", "¿Borrar este informe?"))) return
    await stored.remove(report).catch(() => toast.error(t("common.something_went_wrong")))
  }

  return (
    <div
      data-testid="experts-page"
      className="mx-auto flex max-w-4xl flex-col gap-6 p-4 pb-10 sm:p-6"
    >
      <PageHeader title={t("nav.experts", "Expertos")} description={t("experts.page.subtitle")} />
      <section data-testid="experts-catalog" className="grid gap-3">
        {EXPERT_REGISTRY.list().map((expert) => (
          <CatalogueCard key={expert.id} expert={expert} />
        ))}
      </section>
      <section className="flex flex-col gap-4">
        <h2 className="font-semibold">{t("experts.page.reports", "Informes")}</h2>
        <ReportFilters reports={reports} filter={filter} onChange={setFilter} areaName={areaName} />
        {stored.kind === "loading" ? (
          <div className="flex justify-center py-12">
            <Spinner label={t("common.loading")} />
          </div>
        ) : stored.kind === "failed" ? (
          <ErrorState
            data-testid="experts-reports-error"
            title={t("experts.page.load_error", "No se pudieron leer los informes guardados")}
            onRetry={stored.load}
          />
        ) : shown.length === 0 ? (
          <EmptyState
            data-testid="experts-reports-empty"
            icon={<FileSearch aria-hidden="true" />}
            title={t(reports.length > 0 ? "inventory.no_results" : "experts.page.empty")}
          />
        ) : (
          <ExpertReportDayList
            reports={shown}
            subjectOf={subjectOf}
            locale={i18n.language || "es"}
            onOpen={setOpened}
            onDelete={askAndDelete}
          />
        )}
      </section>
      <ExpertReportSheet
        content={
          opened && isSameScope(opened.scope, stored.scope)
            ? {
                report: opened,
                expertName: EXPERT_REGISTRY.has(opened.expertId)
                  ? EXPERT_REGISTRY.get(opened.expertId).name
                  : "",
                title: reportTitle(t, opened.expertId),
                subtitle: `${areaName(opened.context.areaId)} · ${subjectOf(opened)}`,
                deviceNames: deviceNamesOf(opened),
              }
            : null
        }
        onClose={() => setOpened(null)}
      />
    </div>
  )
}

function CatalogueCard({ expert }: { expert: ExpertDefinition }) {
  const { t } = useTranslation()
  return (
    <Card className="flex flex-wrap items-center gap-x-4 gap-y-3 p-4">
      <span className="flex size-11 shrink-0 items-center justify-center rounded-full bg-accent text-accent-foreground">
        <ExpertGlyph expertId={expert.id} className="size-6" />
      </span>
      <div className="min-w-0 flex-1 basis-48">
        <h2 className="font-semibold">{`${expert.name} · ${t(tKey(expert.titleKey))}`}</h2>
        <p className="mt-0.5 text-sm text-pretty text-muted-foreground">
          {t(tKey(expert.summaryKey))}
        </p>
      </div>
      {expert.surfaces.includes("history") && (
        <Button asChild variant="outline">
          <Link to="/history">{t("experts.page.use_in_history", "Usar en History")}</Link>
        </Button>
      )}
    </Card>
  )
}
