import { useReactFlow, useViewport } from "@xyflow/react"
import { Minus, Plus } from "lucide-react"
import { useTranslation } from "@/i18n"

const zoomButton =
  "touch-target inline-flex size-7 items-center justify-center rounded-sm hover:bg-accent"

export function StatusBar({ name }: { name: string }) {
  const { t } = useTranslation()
  const { zoomIn, zoomOut } = useReactFlow()
  const { zoom } = useViewport()
  return (
    <div
      data-testid="logic-status-bar"
      className="flex h-7 shrink-0 items-center gap-3 border-t bg-card px-2 text-xs"
    >
      <div data-testid="logic-zoom-indicator" className="flex items-center gap-3">
        <button
          type="button"
          data-testid="logic-zoom-out"
          aria-label={t("logic.aria_zoom_out", "Zoom out")}
          onClick={() => zoomOut()}
          className={zoomButton}
        >
          <Minus aria-hidden="true" className="size-3.5" />
        </button>
        <span className="w-9 text-center tabular">{Math.round(zoom * 100)}%</span>
        <button
          type="button"
          data-testid="logic-zoom-in"
          aria-label={t("logic.aria_zoom_in", "Zoom in")}
          onClick={() => zoomIn()}
          className={zoomButton}
        >
          <Plus aria-hidden="true" className="size-3.5" />
        </button>
      </div>
      <span aria-hidden="true" className="h-4 w-px bg-border" />
      <span data-testid="logic-status-name" className="min-w-0 truncate">
        {name}
      </span>
    </div>
  )
}
