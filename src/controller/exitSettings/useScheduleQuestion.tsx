import { useCallback, useState } from "react"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { dropUnsentSchedules, hasUnsentSchedule } from "./scheduleDrafts"

/** Timer schedules don't save themselves: whoever closes the dashboard would believe them set. */
export function useScheduleQuestion(deviceId: string | undefined) {
  const { t } = useTranslation()
  const [goOn, setGoOn] = useState<() => void>()

  const request = useCallback(
    (leave: () => void) => {
      if (deviceId && hasUnsentSchedule(deviceId)) setGoOn(() => leave)
      else leave()
    },
    [deviceId],
  )

  const dialog = (
    <ConfirmDialog
      data-testid="schedule-unsaved"
      open={goOn !== undefined}
      onOpenChange={(open) => !open && setGoOn(undefined)}
      title={t("organizer.unsaved_confirm")}
      confirmLabel={t("common.close")}
      cancelLabel={t("settings.cancel")}
      onConfirm={() => {
        if (deviceId) dropUnsentSchedules(deviceId)
        goOn?.()
      }}
    />
  )
  return { request, dialog }
}
