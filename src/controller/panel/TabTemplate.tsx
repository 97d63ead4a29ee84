import { type ReactNode, useLayoutEffect, useRef, useState } from "react"
import type { AutoSaveStatus as SaveStatus } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { AutoSaveStatus } from "./AutoSaveStatus"
import { SettingsLine, SettingsState } from "./SettingsLine"

export interface TabTemplateProps {
  tab: "co2" | "fan" | "light" | "exits" | "general"
  /** The values the controller last reported; absent until the first answer. */
  data: object | undefined
  /** `data` couldn't be read again. */
  isOutdated?: boolean
  isDirty: boolean
  hasRemoteUpdatePending: boolean
  status?: SaveStatus
  onBlur(): void
  /** The service holds another value, which the controller can still take. */
  hasWaitingValue?: boolean
  onRetry(): void
  onReload(): void
  onHydrate(): void
  /** Merges every new report into the form, also while it holds edits. */
  preservesLocalIntent?: boolean
  onRemoteUpdatePending(): void
  isLoading: boolean
  children: ReactNode
}

export function TabTemplate(props: TabTemplateProps) {
  const isFormCurrent = useHydration(props)
  return isFormCurrent && <TabContent {...props} />
}

function TabContent(props: TabTemplateProps) {
  const { data, isDirty, hasRemoteUpdatePending, status = "idle", isLoading, children } = props
  const { t } = useTranslation()

  if (isLoading && !data) {
    return (
      <div
        role="status"
        aria-busy="true"
        aria-label={t("velkor_fan.loading", "Loading…")}
        className="space-y-3"
      >
        <div className="h-40 animate-pulse rounded-2xl bg-muted" />
        <div className="h-56 animate-pulse rounded-2xl bg-muted" />
      </div>
    )
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears the fields inside lose focus.
    <div className="space-y-3" onBlur={data && props.onBlur}>
      <SettingsLine title={t(`velkor_fan.tabs.${props.tab}`)}>
        <SettingsState
          isUnread={!data}
          isOutdated={props.isOutdated}
          hasFailed={status === "error"}
          isUnconfirmed={hasRemoteUpdatePending}
          isWaiting={props.hasWaitingValue ?? false}
          onRetry={props.onRetry}
          onDiscard={props.onReload}
        />
      </SettingsLine>
      {children}
      <AutoSaveStatus status={status === "idle" && isDirty ? "pending" : status} />
    </div>
  )
}

/**
 * Takes each report into the form before anything is drawn. False until that could happen once:
 * the form is empty till then, or holds what the controller did when the tab was last open.
 */
function useHydration(props: TabTemplateProps): boolean {
  const [hasRun, setHasRun] = useState(false)
  const latest = useRef(props)
  latest.current = props
  const hasSeenValues = useRef(false)
  const { data, preservesLocalIntent = false } = props

  useLayoutEffect(() => {
    setHasRun(true)
    if (!data) return
    const now = latest.current
    if (preservesLocalIntent || !now.isDirty) now.onHydrate()
    else if (hasSeenValues.current) now.onRemoteUpdatePending()
    hasSeenValues.current = true
  }, [data, preservesLocalIntent])
  return hasRun
}
