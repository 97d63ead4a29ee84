import { TriangleAlert } from "lucide-react"
import { useState } from "react"
import { SettingsNews } from "@/controller/panel"
import { useTranslation } from "@/i18n"
import { usePresetsContext } from "./context"
import { isRefusedStatus } from "./model/delivery"
import { useCommandStatuses } from "./usePresets"

/**
 * Says that the controller refused the preset that was applied last. Its preview has closed by
 * then, and the presets themselves may stand in another tab.
 */
export function RefusedPreset({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const { preview, application } = usePresetsContext()
  // The presets' card forgets an application once another preset is active.
  const [followed, setFollowed] = useState(application)
  if (application && application !== followed) setFollowed(application)
  const [dismissed, setDismissed] = useState<typeof followed>()
  const { data: statuses } = useCommandStatuses(deviceId, followed)
  if (preview || !followed || followed === dismissed || !statuses?.some(isRefusedStatus))
    return null

  const reason = t(
    "velkor_fan.general.preset_delivery_failed",
    "Request failed — check received settings",
  )
  return (
    <div className="flex bg-background">
      <SettingsNews
        isFailure
        Icon={TriangleAlert}
        text={`${followed.presetName}: ${reason}`}
        actions={[{ label: t("common.close", "Close"), run: () => setDismissed(followed) }]}
      />
    </div>
  )
}
