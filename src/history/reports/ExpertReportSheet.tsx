import { useRef } from "react"
import { Dialog, DialogDescription, DialogTitle, SheetContent } from "@/core/ui"
import { ExpertReportView } from "./ExpertReportView"
import type { ExpertAction, ExpertReport } from "./model/report"

export interface ReportSheetContent {
  report: ExpertReport
  expertName: string
  title: string
  subtitle: string
  deviceNames: Readonly<Record<string, string>>
}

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
    <Dialog open={content !== null} onOpenChange={(open) => open || onClose()}>
      <SheetContent data-testid="report-sheet" className="max-h-[82dvh]">
        {shown && (
          <>
            <header className="pr-8">
              <DialogTitle>{shown.title}</DialogTitle>
              <DialogDescription className="mt-1.5">{shown.subtitle}</DialogDescription>
            </header>
            <ExpertReportView {...shown} onAction={onAction} />
          </>
        )}
      </SheetContent>
    </Dialog>
  )
}
