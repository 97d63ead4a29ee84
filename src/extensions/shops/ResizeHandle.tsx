/*
 * Renders a narrow upright strip that turns pointer drags and arrow keys into new widths for its
 * parent. It stores no current width itself: both ways pass a starting point and an x to
 * panelWidth, and the result goes to onResize.
 */
import { type KeyboardEvent, type PointerEvent, useRef } from "react"
import { useTranslation } from "@/i18n"
import { panelWidth, SHOPS_PANEL_MAX_WIDTH, SHOPS_PANEL_MIN_WIDTH } from "./model/panelWidth"

const KEY_STEP = 20

type ResizeHandleProps = { width: number; onResize: (width: number) => void }

export function ResizeHandle({ width, onResize }: ResizeHandleProps) {
  const { t } = useTranslation()
  // Start of the running drag, or null when there is none. Moves are measured from here, not from
  // the previous move, and a ref changes without a render.
  const drag = useRef<{ x: number; width: number } | null>(null)

  function start(event: PointerEvent) {
    event.preventDefault()
    // Keeps the moves coming after the pointer leaves the thin strip.
    event.currentTarget.setPointerCapture(event.pointerId)
    drag.current = { x: event.clientX, width }
  }
  function end() {
    drag.current = null
  }
  function onKeyDown({ key }: KeyboardEvent) {
    // Poses as a drag from x 20 to 0, so the keys share the pointer's arithmetic.
    if (key === "ArrowLeft") onResize(panelWidth({ x: KEY_STEP, width }, 0))
    if (key === "ArrowRight") onResize(panelWidth({ x: 0, width }, KEY_STEP))
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule can't be dragged.
    <div
      role="separator"
      tabIndex={0}
      aria-orientation="vertical"
      aria-label={t("shops.title")}
      aria-valuenow={width}
      aria-valuemin={SHOPS_PANEL_MIN_WIDTH}
      aria-valuemax={SHOPS_PANEL_MAX_WIDTH}
      data-testid="resize-handle"
      onPointerDown={start}
      onPointerMove={(event) => drag.current && onResize(panelWidth(drag.current, event.clientX))}
      onPointerUp={end}
      onPointerCancel={end}
      onKeyDown={onKeyDown}
      className="relative w-1 shrink-0 cursor-col-resize touch-none bg-border transition-colors before:absolute before:inset-y-0 before:-inset-x-1.5 hover:bg-ring"
    />
  )
}
