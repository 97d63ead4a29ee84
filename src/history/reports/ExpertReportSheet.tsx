import { useRef } from "react"
import { Panel } from "@/core/ui"
import { writtenDate } from "@/i18n"
import { ExpertReportView } from "./ExpertReportView"
import type { ExpertAction, ExpertReport } from "./model/report"

export interface ReportSheetContent {
  report: ExpertReport
  expertName: string
  title: string
  subtitle: string
  deviceNames: Readonly<Record<string, string>>
}

/** A report speaks of a time that ended when it was made. */
export const reportMoment = ({ createdAt }: ExpertReport): string =>
  writtenDate(createdAt, { dateStyle: "medium", timeStyle: "short" })

interface ExpertReportSheetProps {
  /** Open while there is something to show. */
  content: ReportSheetContent | null
  onClose: () => void
  onAction?: (action: ExpertAction) => void
}

export function ExpertReportSheet({ content, onClose, onAction }: ExpertReportSheetProps) {
  const last = useRef(content)
  if (content) last.current = content
  // What it showed stays while the sheet slides away.
  const shown = last.current
  return (
    <Panel
      open={content !== null}
      onOpenChange={(open) => open || onClose()}
      title={shown?.title}
      description={shown && `${shown.subtitle} · ${reportMoment(shown.report)}`}
      data-testid="report-sheet"
      className="max-lg:max-h-[82dvh]"
    >
      {shown && <ExpertReportView {...shown} onAction={onAction} />}
    </Panel>
  )
}
