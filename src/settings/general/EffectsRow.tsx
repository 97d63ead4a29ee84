import { Sparkles } from "lucide-react"
import { useOwnPreferences } from "@/core/preferences"
import { OptionRow, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { usePreferenceSave } from "./usePreferenceSave"

export function EffectsRow() {
  const { t } = useTranslation()
  const save = usePreferenceSave("reduce_animations")
  const reduced = useOwnPreferences()?.reduce_animations

  return (
    <OptionRow
      icon={<Sparkles />}
      title={t("settings.effects_label", "Interface effects")}
      titleId="settings-general-effects"
      inline
      description={t("settings.effects_hint", "Controls visual motion across the app")}
    >
      <Switch
        checked={reduced === false}
        onCheckedChange={(isOn) => void save.submit(!isOn)}
        disabled={save.disabled}
        aria-labelledby="settings-general-effects"
      />
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
