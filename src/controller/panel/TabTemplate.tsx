import { RotateCw, TriangleAlert } from "lucide-react"
import { type ReactNode, useEffect, useRef } from "react"
import type { AutoSaveStatus as SaveStatus } from "@/controller/setpoint"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AutoSaveStatus } from "./AutoSaveStatus"
import { DepartureDialog } from "./DepartureDialog"
import { useLeaveGuard } from "./useLeaveGuard"

export interface TabTemplateProps {
  /** The values the controller last reported; absent until the first answer. */
  data: object | undefined
  isDirty: boolean
  hasRemoteUpdatePending: boolean
  status?: SaveStatus
  onBlur(): void
  onReload(): void
  onHydrate(): void
  /** Merges every new report into the form, also while it holds edits. */
  preservesLocalIntent?: boolean
  onRemoteUpdatePending(): void
  isLoading: boolean
  children: ReactNode
}

export function TabTemplate(props: TabTemplateProps) {
  const departure = useLeaveGuard(props.isDirty)
  useHydration(props)
  return (
    <>
      <TabContent {...props} />
      <DepartureDialog
        open={departure.state === "blocked"}
        onWait={() => departure.reset?.()}
        onContinue={() => departure.proceed?.()}
      />
    </>
  )
}

function TabContent(props: TabTemplateProps) {
  const { data, isDirty, hasRemoteUpdatePending, status = "idle", isLoading, children } = props
  const { t } = useTranslation()

  if (isLoading && !data) {
    return (
      <div role="status" aria-label={t("velkor_fan.loading", "Loading…")} className="space-y-3">
        <div className="h-40 animate-pulse rounded-2xl bg-muted" />
        <div className="h-56 animate-pulse rounded-2xl bg-muted" />
      </div>
    )
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears the fields inside lose focus.
    <div className="space-y-3" onBlur={data && props.onBlur}>
      {!data && (
        <p role="alert" className="flex items-center gap-2 px-1 text-sm text-danger">
          <TriangleAlert aria-hidden="true" className="size-4 shrink-0" />
          {t("dashboard.error_loading", "Could not load the dashboard")}
        </p>
      )}
      {hasRemoteUpdatePending && (
        <div
          role="status"
          className="flex flex-wrap items-center gap-x-3 gap-y-1 rounded-2xl border border-warn/40 bg-warn/10 py-1.5 pr-2 pl-4"
        >
          <RotateCw aria-hidden="true" className="size-4 shrink-0 text-warn" />
          <span className="flex-1 basis-48 text-sm">
            {t("velkor_fan.device_unconfirmed", "El equipo aún no confirma tu cambio")}
          </span>
          <Button variant="ghost" className="ml-auto px-3" onClick={props.onReload}>
            {t("velkor_fan.discard_changes", "Descartar cambios")}
          </Button>
        </div>
      )}
      {children}
      <AutoSaveStatus status={status === "idle" && isDirty ? "pending" : status} />
    </div>
  )
}

function useHydration(props: TabTemplateProps) {
  const latest = useRef(props)
  latest.current = props
  const hasSeenValues = useRef(false)
  const { data, preservesLocalIntent = false } = props

  useEffect(() => {
    if (!data) return
    const now = latest.current
    if (preservesLocalIntent || !now.isDirty) now.onHydrate()
    else if (hasSeenValues.current) now.onRemoteUpdatePending()
    hasSeenValues.current = true
  }, [data, preservesLocalIntent])
}
