import { useReactFlow, useViewport } from "@xyflow/react"
import { Check, Minus, Plus, WifiOff } from "lucide-react"
import { type ReactNode, useContext } from "react"
import { serviceNow } from "@/core/clock"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CanvasTelemetryContext } from "../telemetry/CanvasTelemetry"

interface CanvasStatusBarProps {
  name: string
  isSaving: boolean
  justSaved: boolean
}

export function CanvasStatusBar({ name, isSaving, justSaved }: CanvasStatusBarProps) {
  const { t } = useTranslation()
  const { isOnlineStable } = useContext(CanvasTelemetryContext)
  return (
    <div
      data-testid="canvas-status-bar"
      className="relative z-20 flex h-7 shrink-0 items-center gap-4 border-t bg-card px-2 text-xs"
    >
      <ZoomControl />
      {!isOnlineStable && <OfflineNotice />}
      <p className="flex min-w-0 items-center gap-2 font-semibold tracking-wide uppercase">
        <span aria-hidden className="size-1.5 shrink-0 rounded-full bg-leaf" />
        <span className="truncate">{name}</span>
      </p>
      <span role="status" className="ml-auto shrink-0">
        {isSaving ? (
          <SaveState id="canvas-layout-saving" className="text-warn">
            <Spinner className="size-3 text-warn" />
            {t("rooms.layout_saving", "Guardando...")}
          </SaveState>
        ) : (
          justSaved && (
            <SaveState id="canvas-layout-saved" className="text-leaf">
              <Check aria-hidden className="size-3" />
              {t("rooms.layout_saved", "Guardado")}
            </SaveState>
          )
        )}
      </span>
    </div>
  )
}

function ZoomControl() {
  const { t } = useTranslation()
  const { zoomIn, zoomOut } = useReactFlow()
  const { zoom } = useViewport()
  const button =
    "touch-target flex size-7 items-center justify-center rounded-md hover:bg-accent [&_svg]:size-4"
  return (
    <div data-testid="canvas-zoom-indicator" className="flex shrink-0 items-center">
      <button
        type="button"
        data-testid="canvas-zoom-out"
        aria-label={t("rooms.aria_zoom_out", "Alejar")}
        className={button}
        onClick={() => zoomOut({ duration: 150 })}
      >
        <Minus aria-hidden />
      </button>
      <span className="tabular w-11 text-center font-semibold">{Math.round(zoom * 100)}%</span>
      <button
        type="button"
        data-testid="canvas-zoom-in"
        aria-label={t("rooms.aria_zoom_in", "Acercar")}
        className={button}
        onClick={() => zoomIn({ duration: 150 })}
      >
        <Plus aria-hidden />
      </button>
    </div>
  )
}

function OfflineNotice() {
  const { t } = useTranslation()
  const { lastTsByDevice } = useContext(CanvasTelemetryContext)
  const last = Math.max(0, ...Object.values(lastTsByDevice))
  const secs = Math.max(0, Math.floor((serviceNow() - last) / 1000))
  return (
    <span
      role="status"
      data-testid="canvas-status-offline"
      className="flex shrink-0 items-center gap-1.5 font-medium text-danger"
    >
      <WifiOff aria-hidden className="size-3.5" />
      {last > 0
        ? t("rooms.status_offline_with_last", "Sin conexión · hace {{secs}}s", { secs })
        : t("rooms.status_offline", "Sin conexión")}
    </span>
  )
}

interface SaveStateProps {
  id: string
  className: string
  children: ReactNode
}

function SaveState({ id, className, children }: SaveStateProps) {
  return (
    <span data-testid={id} className={`flex items-center gap-1.5 font-medium ${className}`}>
      {children}
    </span>
  )
}
