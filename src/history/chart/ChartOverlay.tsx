import type { ReactNode } from "react"
import { Button } from "@/core/ui"
import type { HistoryLines } from "@/history/lines"
import { useTranslation } from "@/i18n"

interface ChartOverlayProps {
  isEmpty: boolean
  status: HistoryLines["status"]
  onRetry: () => void
}

/** Says why there are no lines: nothing chosen, not there yet, not readable, or no readings. */
export function ChartOverlay({ isEmpty, status, onRetry }: ChartOverlayProps) {
  const { t } = useTranslation()
  if (isEmpty) {
    return (
      <Overlay id="history-chart-empty">
        <DashedWave />
        <p className="font-semibold text-balance text-foreground">
          {t("history.v2.empty_title", "Elige qué quieres ver")}
        </p>
        <p className="mt-1 max-w-sm text-pretty">{t("history.v2.empty_desc")}</p>
      </Overlay>
    )
  }
  if (status === "loading") {
    return (
      <Overlay id="history-chart-loading" busy>
        <span className="h-40 w-full animate-pulse rounded-xl bg-muted" />
      </Overlay>
    )
  }
  if (status === "error") {
    return (
      <Overlay id="history-chart-error">
        <p role="alert" className="mb-3">
          {t("history.v2.error", "No se pudo cargar el historial")}
        </p>
        <Button variant="outline" size="sm" className="pointer-events-auto" onClick={onRetry}>
          {t("history.v2.retry", "Reintentar")}
        </Button>
      </Overlay>
    )
  }
  return (
    <Overlay id="history-chart-no-data">
      {t("history.v2.no_data", "Sin lecturas en este periodo")}
    </Overlay>
  )
}

function DashedWave() {
  return (
    <svg viewBox="0 0 160 40" fill="none" aria-hidden="true" className="mb-3 w-40 text-leaf">
      <path
        d="M2 26c13 0 13-18 26-18s13 24 26 24 13-26 26-26 13 20 26 20 13-12 26-12 13 10 26 10"
        stroke="currentColor"
        strokeWidth="2"
        strokeLinecap="round"
        strokeDasharray="5 6"
      />
    </svg>
  )
}

interface OverlayProps {
  id: string
  busy?: boolean
  children: ReactNode
}

function Overlay({ id, busy, children }: OverlayProps) {
  return (
    <div
      data-testid={id}
      aria-busy={busy}
      className="pointer-events-none absolute inset-0 flex flex-col items-center justify-center px-6 text-center text-sm text-muted-foreground"
    >
      {children}
    </div>
  )
}
