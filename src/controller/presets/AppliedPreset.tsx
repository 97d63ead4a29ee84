import { Hourglass, TriangleAlert } from "lucide-react"
import { useState } from "react"
import { SettingsNews } from "@/controller/panel"
import { useTranslation } from "@/i18n"
import { usePresetsContext } from "./context"
import { isFinalStatus, isRefusedStatus } from "./model/delivery"
import { useCommandStatuses } from "./usePresets"

/**
 * Says that the preset applied last is on its way, or that the controller refused it. Its preview
 * has closed by then, and the presets themselves may stand in another tab.
 */
export function AppliedPreset({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const { preview, application } = usePresetsContext()
  // The presets' card forgets an application once another preset is active.
  const [followed, setFollowed] = useState(application)
  if (application && application !== followed) setFollowed(application)
  const [dismissed, setDismissed] = useState<typeof followed>()
  const { data: statuses, isError } = useCommandStatuses(deviceId, followed)
  if (preview || !followed || followed === dismissed) return null

  const isRefused = statuses?.some(isRefusedStatus)
  const isPending =
    !isRefused && !isError && followed.commandIds.length > 0 && !statuses?.every(isFinalStatus)
  if (!isRefused && !isPending) return null

  const state = isRefused
    ? t("velkor_fan.general.preset_delivery_failed", "Request failed — check received settings")
    : t("velkor_fan.general.preset_pending", "Request pending")
  const close = { label: t("common.close", "Close"), run: () => setDismissed(followed) }
  return (
    <div className="flex bg-background">
      <SettingsNews
        tone={isRefused ? "failure" : "wait"}
        Icon={isRefused ? TriangleAlert : Hourglass}
        text={`${followed.presetName}: ${state}`}
        actions={isRefused ? [close] : []}
      />
    </div>
  )
}
