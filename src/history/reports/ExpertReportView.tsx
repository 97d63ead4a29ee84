import type { ReactNode } from "react"
import { Button, cn } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { formatFindingParams, type ParamWords } from "./model/findingParams"
import type { ExpertAction, ExpertFinding, ExpertReport, FindingSeverity } from "./model/report"
import { VerdictBadge } from "./VerdictBadge"

interface ExpertReportViewProps {
  report: ExpertReport
  expertName: string
  deviceNames: Readonly<Record<string, string>>
  /** Without one, recommendations can't be followed from here. */
  onAction?: (action: ExpertAction) => void
}

const isFigure = ({ code }: ExpertFinding) => code === "series_summary"

export function ExpertReportView({
  report,
  expertName,
  deviceNames,
  onAction,
}: ExpertReportViewProps) {
  const { t, i18n } = useTranslation()
  const words = { t, locale: i18n.language || "es", deviceNames }
  const figures = report.findings.filter(isFigure)
  const findings = report.findings.filter((finding) => !isFigure(finding))
  const deviceOf = (finding: ExpertFinding) => deviceNamed(report, finding, deviceNames)

  return (
    <div data-testid="report-view" className="flex flex-col gap-5">
      <Section label={t("experts.sheet.conclusion", "Conclusión")}>
        <VerdictBadge verdict={report.verdict} />
        <p className="text-pretty">
          <ReportHeadline report={report} deviceNames={deviceNames} />
        </p>
      </Section>
      {figures.length > 0 && (
        <Section label={t("experts.sheet.figures", "Cifras")}>
          <div data-testid="report-figures" className="grid grid-cols-3 gap-2">
            {figures.map((finding) => (
              <Figure
                key={`${finding.params.device}:${finding.params.sensor}`}
                finding={finding}
                words={words}
                device={deviceOf(finding)}
              />
            ))}
          </div>
        </Section>
      )}
      {findings.length > 0 && (
        <Section label={t("experts.sheet.findings", "Qué pasó")}>
          <ul className="flex flex-col gap-2">
            {findings.map((finding) => (
              <ExpertFindingRow
                key={`${finding.code}:${finding.params.device}:${finding.params.sensor}`}
                finding={finding}
                words={words}
                device={deviceOf(finding)}
              />
            ))}
          </ul>
        </Section>
      )}
      {report.recommendations.length > 0 && (
        <div className="grid auto-cols-fr grid-flow-col gap-2">
          {report.recommendations.map(({ code, textKey, params, action }, index) => (
            <Button
              key={code}
              variant={index === 0 ? "outline" : "default"}
              disabled={!action || !onAction}
              onClick={() => action && onAction?.(action)}
              className="h-auto px-2 py-2 whitespace-normal"
            >
              {t(tKey(textKey), formatFindingParams(params, words))}
            </Button>
          ))}
        </div>
      )}
      <p data-testid="report-footer" className="text-xs text-muted-foreground">
        {t("experts.sheet.footer", {
          name: expertName,
          version: report.expertVersion,
          digest: report.inputDigest.slice(0, 6),
          coverage: Math.round(report.coverage.pct),
        })}
      </p>
    </div>
  )
}

interface ReportHeadlineProps {
  report: ExpertReport
  deviceNames: Readonly<Record<string, string>>
}

/** The most important sentence of a report. */
export function ReportHeadline({ report, deviceNames }: ReportHeadlineProps) {
  const { t, i18n } = useTranslation()
  const headline = report.findings.find((finding) => !isFigure(finding)) ?? report.findings[0]
  if (!headline) return null
  const words = { t, locale: i18n.language || "es", deviceNames }
  return (
    <FindingSentence
      finding={headline}
      words={words}
      device={deviceNamed(report, headline, deviceNames)}
    />
  )
}

/** The texts name no device, which only matters where there are several. */
function deviceNamed(
  { context }: ExpertReport,
  { params }: ExpertFinding,
  deviceNames: Readonly<Record<string, string>>,
): string | undefined {
  const { device } = params
  if (context.deviceIds.length < 2 || device === undefined) return undefined
  return deviceNames[device] ?? String(device)
}

function Section({ label, children }: { label: string; children: ReactNode }) {
  return (
    <section className="flex flex-col gap-2">
      <h3 className="text-label text-muted-foreground">{label}</h3>
      {children}
    </section>
  )
}

interface FindingProps {
  finding: ExpertFinding
  words: ParamWords
  device: string | undefined
}

function Figure({ finding, words, device }: FindingProps) {
  const { sensor, mean, unit, min, max } = formatFindingParams(finding.params, words)
  return (
    <div className="min-w-0 rounded-xl border bg-card p-2.5">
      <p className="truncate text-xs text-muted-foreground">{sensor}</p>
      <p className="tabular truncate text-base font-semibold">
        {mean} <span className="text-xs font-medium">{unit}</span>
      </p>
      <p className="tabular text-[11px] text-muted-foreground">
        {words.t("experts.sheet.min_max", "mín. {{min}} · máx. {{max}}", { min, max })}
      </p>
      {device && <p className="truncate text-[11px] text-muted-foreground">{device}</p>}
    </div>
  )
}

const SEVERITY_MARKS = {
  info: { mark: "●", color: "text-muted-foreground" },
  attention: { mark: "▲", color: "text-warn" },
  critical: { mark: "■", color: "text-danger" },
} satisfies Record<FindingSeverity, object>

function ExpertFindingRow({ finding, words, device }: FindingProps) {
  const { mark, color } = SEVERITY_MARKS[finding.severity]
  return (
    <li
      data-testid={`finding-${finding.code}`}
      data-severity={finding.severity}
      className="flex gap-2 text-sm"
    >
      <span aria-hidden="true" className={cn("shrink-0 text-[10px] leading-5", color)}>
        {mark}
      </span>
      <FindingSentence finding={finding} words={words} device={device} />
    </li>
  )
}

function FindingSentence({ finding: { textKey, params }, words, device }: FindingProps) {
  return (
    <span>
      {device && <span className="font-medium">{device} · </span>}
      {/* An average that didn't change has a sentence of its own. */}
      {words.t(tKey(textKey), { count: params.delta, ...formatFindingParams(params, words) })}
    </span>
  )
}
