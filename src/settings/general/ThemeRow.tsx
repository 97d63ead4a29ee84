import { SunMoon } from "lucide-react"
import { isThemeMode, THEME_MODES, useOwnPreferences } from "@/core/preferences"
import { OptionRow, Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { usePreferenceSave } from "./usePreferenceSave"

export function ThemeRow() {
  const { t } = useTranslation()
  const save = usePreferenceSave("theme")
  const stored = useOwnPreferences()?.theme
  const isInvalid = Boolean(stored) && !isThemeMode(stored)

  const title = t("settings.appearance_label", "Appearance")
  const shown = isThemeMode(stored) ? stored : "auto"

  return (
    <OptionRow
      icon={<SunMoon />}
      title={title}
      titleId="settings-general-appearance"
      description={
        isInvalid
          ? t("settings.preference_invalid_value", "This saved value needs to be updated.")
          : t("settings.appearance_hint", "Choose how Caldrimo looks")
      }
    >
      <Select
        value={isThemeMode(stored) ? stored : ""}
        onValueChange={(theme) => void save.submit(theme)}
        disabled={save.disabled}
      >
        <SelectTrigger aria-label={`${title}: ${t(`settings.theme_${shown}`)}`}>
          <SelectValue placeholder={t("settings.theme_auto", "System")} />
        </SelectTrigger>
        <SelectContent>
          {THEME_MODES.map((mode) => (
            <SelectItem key={mode} value={mode}>
              {t(`settings.theme_${mode}`)}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
