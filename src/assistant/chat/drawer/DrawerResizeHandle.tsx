import { useEffect, useRef } from "react"
import { useTranslation } from "@/i18n"

interface DrawerResizeHandleProps {
  width: number
  /** How far the pointer has moved to the right since the last call. */
  onResize: (dx: number) => void
  onReset: () => void
}

const STEP_PX = 24

export function DrawerResizeHandle({ width, onResize, onReset }: DrawerResizeHandleProps) {
  const { t } = useTranslation()
  const pointerAt = useRef<number | null>(null)
  const latest = useRef(onResize)
  latest.current = onResize

  useEffect(() => {
    const { style } = document.body
    const move = ({ clientX }: PointerEvent) => {
      if (pointerAt.current === null) return
      latest.current(clientX - pointerAt.current)
      pointerAt.current = clientX
    }
    const end = () => {
      if (pointerAt.current === null) return
      pointerAt.current = null
      style.cursor = ""
      style.userSelect = ""
    }
    window.addEventListener("pointermove", move)
    window.addEventListener("pointerup", end)
    window.addEventListener("pointercancel", end)
    return () => {
      end()
      window.removeEventListener("pointermove", move)
      window.removeEventListener("pointerup", end)
      window.removeEventListener("pointercancel", end)
    }
  }, [])

  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule can't be dragged.
    <div
      role="separator"
      aria-orientation="vertical"
      aria-label={t("ai_chat.resize_panel")}
      aria-valuenow={width}
      tabIndex={0}
      onPointerDown={(event) => {
        pointerAt.current = event.clientX
        document.body.style.cursor = "col-resize"
        document.body.style.userSelect = "none"
      }}
      onDoubleClick={onReset}
      onKeyDown={({ key }) => {
        if (key === "ArrowLeft") onResize(-STEP_PX)
        if (key === "ArrowRight") onResize(STEP_PX)
      }}
      className="absolute inset-y-0 left-0 z-20 w-1.5 cursor-col-resize transition-colors hover:bg-ring/50 focus-visible:bg-ring focus-visible:outline-none"
    />
  )
}
