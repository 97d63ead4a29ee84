import { X } from "lucide-react"
import type { ReactNode } from "react"
import { useTranslation } from "@/i18n"
import { type PanelId, SIDE_PANEL_CODES } from "./panels"
import { ToolbarButton } from "./ToolbarButton"

interface CanvasSidePanelProps {
  panel: PanelId
  onClose: () => void
  children: ReactNode
}

export function CanvasSidePanel({ panel, onClose, children }: CanvasSidePanelProps) {
  const { t } = useTranslation()
  return (
    <aside
      data-testid="canvas-side-panel"
      className="plan-side-panel absolute inset-y-0 left-0 z-10 flex w-[280px] flex-col border-r bg-card shadow-lg lg:w-80"
    >
      <header className="flex h-12 shrink-0 items-center justify-between border-b pr-1 pl-4">
        <h2 className="text-sm font-semibold tracking-wide">{SIDE_PANEL_CODES[panel]}</h2>
        <ToolbarButton
          data-testid="canvas-side-panel-close"
          aria-label={t("common.close")}
          onClick={onClose}
        >
          <X aria-hidden />
        </ToolbarButton>
      </header>
      {children}
    </aside>
  )
}
