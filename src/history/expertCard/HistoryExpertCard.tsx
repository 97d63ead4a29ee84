import { useMemo } from "react"
import { useAuthStore } from "@/core/session"
import { PERIOD_SUMMARY_EXPERT, runExpertFromHistory } from "@/history/expertRuns"
import { expertScopeFromUser } from "@/history/reports"
import type { HistoryRangeId, HistorySeriesRef } from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { ExpertCard } from "./ExpertCard"
import { expertCardContext } from "./model/cardContext"

interface HistoryExpertCardProps {
  areaId: string
  areaName: string
  areaDeviceIds: readonly string[]
  series: readonly HistorySeriesRef[]
  range: HistoryRangeId
  deviceNames: Readonly<Record<string, string>>
}

export function HistoryExpertCard(props: HistoryExpertCardProps) {
  const { areaId, areaName, range, deviceNames } = props
  const { t } = useTranslation()
  const user = useAuthStore((state) => state.user)
  const scope = useMemo(() => expertScopeFromUser(user), [user])
  if (!scope) return null
  const { deviceIds, sensors, key } = expertCardContext({ ...props, scope })

  return (
    <ExpertCard
      definition={PERIOD_SUMMARY_EXPERT}
      subtitle={t("experts.period_summary.question", "¿Cómo fueron {{range}} en {{area}}?", {
        range: t(`experts.range.${range}`),
        area: areaName,
      })}
      contextLabel={`${areaName} · ${t(`history.v2.range_${range}`)}`}
      missing={
        sensors.length === 0 ? t("experts.card.missing_sensor", "Marca al menos un sensor") : null
      }
      contextKey={key}
      deviceNames={deviceNames}
      run={() =>
        runExpertFromHistory(
          {
            expertId: PERIOD_SUMMARY_EXPERT.id,
            origin: "history",
            areaId,
            deviceIds,
            sensors,
            range,
            timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
          },
          scope,
        )
      }
    />
  )
}
