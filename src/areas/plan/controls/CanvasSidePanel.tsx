/*
 * Frames whichever panel is open at the left edge of the canvas, with a title, a close button and
 * the panel's content below. It holds no open state: the parent mounts it to open it and takes it
 * away on `onClose`.
 */
import { X } from "lucide-react"
import type { ReactNode } from "react"
import { useFocusBack } from "@/core/platform"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { PanelId } from "./panels"
import { ToolbarButton } from "./ToolbarButton"

interface CanvasSidePanelProps {
  /**
   * Also completes the translation key of the title, so each panel id needs a matching
   * `rooms.panel_` text.
   */
  panel: PanelId
  /** Unless the screen is wide, the edit strip lies over the top of the canvas. */
  isBelowEditStrip: boolean
  onClose: () => void
  children: ReactNode
}

export function CanvasSidePanel({
  panel,
  isBelowEditStrip,
  onClose,
  children,
}: CanvasSidePanelProps) {
  const { t } = useTranslation()
  useFocusBack(true)
  // With the strip shown, the panel's top moves down by more the narrower the screen is, up to
  // 136px on the smallest. From 87.5rem upwards there is no offset and the panel takes the full
  // height.
  return (
    <aside
      data-testid="canvas-side-panel"
      className={cn(
        "plan-side-panel absolute inset-y-0 left-0 z-10 flex w-70 max-w-full flex-col border-r bg-card shadow-lg lg:w-80",
        isBelowEditStrip && "max-[87.5rem]:top-13 max-lg:top-[68px] max-sm:top-[136px]",
      )}
    >
      <header className="flex h-12 shrink-0 items-center justify-between border-b pr-1 pl-4">
        <h2 className="text-sm font-semibold tracking-wide">{t(`rooms.panel_${panel}`)}</h2>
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
