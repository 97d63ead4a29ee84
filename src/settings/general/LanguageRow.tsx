import { Languages } from "lucide-react"
import { isSupportedLanguage, SUPPORTED_LANGUAGES, useOwnPreferences } from "@/core/preferences"
import { OptionRow, Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { usePreferenceSave } from "./usePreferenceSave"

export function LanguageRow() {
  const { t } = useTranslation()
  const save = usePreferenceSave("language")
  const stored = useOwnPreferences()?.language
  const isInvalid = Boolean(stored) && !isSupportedLanguage(stored)
  const title = t("settings.language_label", "Language")

  return (
    <OptionRow
      icon={<Languages />}
      title={title}
      titleId="settings-general-language"
      description={
        isInvalid
          ? t("settings.preference_invalid_value", "This saved value needs to be updated.")
          : t("settings.language_hint", "Select your preferred language")
      }
    >
      <Select
        value={isSupportedLanguage(stored) ? stored : ""}
        onValueChange={(language) => void save.submit(language)}
        disabled={save.disabled}
      >
        <SelectTrigger aria-labelledby="settings-general-language">
          <SelectValue placeholder={title} />
        </SelectTrigger>
        <SelectContent>
          {SUPPORTED_LANGUAGES.map(({ value, label, flag }) => (
            <SelectItem key={value} value={value}>
              <span aria-hidden>{flag}</span> {label}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
