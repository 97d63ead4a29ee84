import { useState } from "react"
import { Button, Card } from "@/core/ui"
import type { ExpertDefinition } from "@/history/expertRuns"
import {
  type ExpertAction,
  ExpertGlyph,
  type ExpertReport,
  ExpertReportSheet,
  ReportHeadline,
  reportMoment,
  VerdictBadge,
} from "@/history/reports"
import { tKey, useTranslation } from "@/i18n"

type RunState =
  | { kind: "idle" }
  | { kind: "running" | "error"; key: string }
  | { kind: "done"; key: string; report: ExpertReport }

interface ExpertCardProps {
  definition: ExpertDefinition
  subtitle: string
  contextLabel: string
  /** What has to be chosen before the expert can run. */
  missing: string | null
  run: () => Promise<ExpertReport>
  /** Another key is another question: its state starts afresh. */
  contextKey: string
  deviceNames: Readonly<Record<string, string>>
  onAction?: (action: ExpertAction) => void
}

export function ExpertCard(props: ExpertCardProps) {
  const { definition, subtitle, contextLabel, missing, contextKey, deviceNames, onAction } = props
  const { t } = useTranslation()
  const [stored, setStored] = useState<RunState>({ kind: "idle" })
  const [openKey, setOpenKey] = useState<string | null>(null)
  const state: RunState =
    stored.kind !== "idle" && stored.key === contextKey ? stored : { kind: "idle" }
  const title = `${definition.name} · ${t(tKey(`experts.${definition.id}.short`))}`

  const run = async () => {
    const running: RunState = { kind: "running", key: contextKey }
    const finish = (next: RunState) =>
      setStored((current) => (current === running ? next : current))
    setStored(running)
    try {
      finish({ kind: "done", key: contextKey, report: await props.run() })
    } catch {
      finish({ kind: "error", key: contextKey })
    }
  }
  const act = (action: ExpertAction) => {
    setOpenKey(null)
    if (action.kind === "rerun") void run()
    else onAction?.(action)
  }

  const report = state.kind === "done" ? state.report : null
  return (
    <Card
      data-testid={`expert-card-${definition.id}`}
      data-state={missing ? "missing" : state.kind}
      className="relative flex flex-wrap items-center gap-x-4 gap-y-3 overflow-hidden p-4"
    >
      <span className="flex size-11 shrink-0 items-center justify-center rounded-full bg-accent text-accent-foreground">
        <ExpertGlyph expertId={definition.id} className="size-6" />
      </span>
      <div className="min-w-0 flex-1 basis-40">
        <h2 className="font-semibold">{title}</h2>
        <div aria-live="polite" className="mt-0.5 text-sm text-pretty text-muted-foreground">
          {report && !missing ? (
            report.verdict === "ok" ? (
              <ReportHeadline report={report} deviceNames={deviceNames} />
            ) : (
              <VerdictBadge verdict={report.verdict} />
            )
          ) : (
            (missing ?? statusText(state))
          )}
        </div>
        {report && !missing && (
          <p className="tabular mt-1 text-xs text-muted-foreground">{reportMoment(report)}</p>
        )}
      </div>
      {report && !missing ? (
        <Button variant="outline" onClick={() => setOpenKey(contextKey)}>
          {t("experts.card.view_report", "Ver informe")}
        </Button>
      ) : (
        <Button disabled={missing !== null || state.kind === "running"} onClick={run}>
          {state.kind === "error" && !missing
            ? t("experts.card.retry", "Reintentar")
            : t(tKey(`experts.${definition.id}.action`))}
        </Button>
      )}
      {state.kind === "running" && (
        <div
          role="progressbar"
          aria-label={t("experts.card.analyzing", "Analizando…")}
          className="absolute inset-x-0 bottom-0 h-0.5 animate-pulse bg-leaf"
        />
      )}
      <ExpertReportSheet
        content={
          report && openKey === contextKey
            ? { report, expertName: definition.name, title, subtitle: contextLabel, deviceNames }
            : null
        }
        onClose={() => setOpenKey(null)}
        onAction={act}
      />
    </Card>
  )

  function statusText({ kind }: RunState): string {
    if (kind === "running") return t("experts.card.analyzing", "Analizando…")
    return kind === "error" ? t("experts.card.error", "No se pudieron leer los datos") : subtitle
  }
}
