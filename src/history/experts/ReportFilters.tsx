import { EXPERT_REGISTRY } from "@/history/expertRuns"
import { FilterSelect } from "@/history/filters"
import { type ExpertReport, VERDICTS } from "@/history/reports"
import { useTranslation } from "@/i18n"

/** An empty text lets every report through. */
export interface ReportFilter {
  areaId: string
  expertId: string
  verdict: string
}

export const ALL_REPORTS: ReportFilter = { areaId: "", expertId: "", verdict: "" }

export function matchesFilter(
  { context, expertId, verdict }: ExpertReport,
  filter: ReportFilter,
): boolean {
  return (
    (!filter.areaId || filter.areaId === context.areaId) &&
    (!filter.expertId || filter.expertId === expertId) &&
    (!filter.verdict || filter.verdict === verdict)
  )
}

interface ReportFiltersProps {
  reports: readonly ExpertReport[]
  filter: ReportFilter
  onChange: (filter: ReportFilter) => void
  areaName: (id: string | null) => string
}

export function ReportFilters({ reports, filter, onChange, areaName }: ReportFiltersProps) {
  const { t } = useTranslation()
  const areaIds = new Set(reports.flatMap(({ context }) => context.areaId ?? []))
  const selects = [
    {
      member: "areaId",
      label: t("experts.page.filter_area", "Área"),
      all: t("experts.page.all_areas", "Todas las Áreas"),
      options: [...areaIds].map((id) => ({ id, name: areaName(id) })),
    },
    {
      member: "expertId",
      label: t("experts.page.filter_expert", "Experto"),
      all: t("experts.page.all_experts", "Todos los expertos"),
      options: EXPERT_REGISTRY.list().map(({ id, name }) => ({ id, name })),
    },
    {
      member: "verdict",
      label: t("experts.page.filter_verdict", "Veredicto"),
      all: t("experts.page.all_verdicts", "Todos los veredictos"),
      options: VERDICTS.map((id) => ({ id, name: t(`experts.verdict.${id}`) })),
    },
  ] as const

  return (
    <div className="grid gap-2 sm:grid-cols-3">
      {selects.map(({ member, label, all, options }) => (
        <FilterSelect
          key={member}
          label={label}
          value={filter[member]}
          onChange={(value) => onChange({ ...filter, [member]: value })}
          all={all}
          options={options}
        />
      ))}
    </div>
  )
}
