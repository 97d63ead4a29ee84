import { useExitNames, useExitsSetpointValues } from "@/controller/exits"
import { ErrorState, InfoSheet, Notice, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useDeviceValues } from "@/live/views"
import { ControlTriggerCard } from "./ControlTriggerCard"
import { controlInfoSections, decorateControlName } from "./model/controlText"
import { groupTriggersByDomain } from "./model/trigger"
import { useNotifyGroups } from "./NotifyGroupPicker"
import { useDeviceTriggers } from "./useDeviceTriggers"

interface ControlsTabProps {
  deviceId: string
  open: boolean
}

export function ControlsTab({ deviceId, open }: ControlsTabProps) {
  const { t } = useTranslation()
  const { rows, isLoading, isError, refetch, setOne, isSetting } = useDeviceTriggers(deviceId, open)
  const groups = useNotifyGroups(deviceId)
  const { data: exits } = useExitsSetpointValues(deviceId)
  const exitNames = useExitNames(deviceId, open)
  const outputs = useDeviceValues(deviceId)
  const controls = groupTriggersByDomain(rows).flatMap((group) => group.rows)

  if (isLoading) {
    return (
      <p className="flex items-center justify-center gap-3 py-12 text-sm text-muted-foreground">
        <Spinner />
        {t("triggers.loading", "Cargando…")}
      </p>
    )
  }
  // A list that was read stays: a change made without a network doesn't take it away.
  if (isError && rows.length === 0) {
    return <ErrorState onRetry={refetch} retryLabel={t("triggers.retry", "Reintentar")} />
  }
  if (controls.length === 0) {
    return (
      <p data-testid="controls-empty" className="py-12 text-center text-sm text-muted-foreground">
        {t("controls.empty", "Este equipo no tiene controles para avisar.")}
      </p>
    )
  }
  return (
    <div className="space-y-3">
      {isError && (
        <Notice role="alert" action={{ label: t("triggers.retry", "Reintentar"), run: refetch }}>
          {t("common.outdated")}
        </Notice>
      )}
      <div className="flex items-start justify-between gap-3">
        <p className="text-sm text-pretty text-muted-foreground">
          {t(
            "controls.configure_hint",
            "Asigná un grupo de aviso a cada control. Te avisa cuando ese control se activa. Sin grupo, no avisa.",
          )}
        </p>
        <InfoSheet
          title={t("controls.info.title", "Controles")}
          subtitle={t("controls.info.subtitle", "")}
          ariaLabel={t("controls.info.aria", "Qué es la tab Controles")}
          testId="controls-info-trigger"
          sections={controlInfoSections(t)}
        />
      </div>
      {controls.map((row) => (
        <ControlTriggerCard
          key={row.subref}
          row={row}
          title={decorateControlName(row.subref, row.display_name, exits, exitNames, t)}
          options={groups}
          disabled={isSetting}
          exits={exits}
          outputs={outputs}
          onChange={(body) => setOne({ subref: row.subref, body })}
        />
      ))}
    </div>
  )
}
