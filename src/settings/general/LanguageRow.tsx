import { Languages } from "lucide-react"
import { isSupportedLanguage, SUPPORTED_LANGUAGES, useOwnPreferences } from "@/core/preferences"
import { OptionRow, Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { useLanguageChoice } from "./useLanguageChoice"

export function LanguageRow() {
  const { t } = useTranslation()
  const choice = useLanguageChoice()
  const stored = useOwnPreferences()?.language
  const isInvalid = Boolean(stored) && !isSupportedLanguage(stored)
  const title = t("settings.language_label", "Language")
  const shown = SUPPORTED_LANGUAGES.find(({ value }) => value === stored)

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
        value={shown?.value ?? ""}
        onValueChange={(language) => isSupportedLanguage(language) && choice.choose(language)}
        disabled={choice.disabled}
      >
        <SelectTrigger aria-label={shown ? `${title}: ${shown.label}` : title}>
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
      <PreferenceSaveStatus save={choice} />
    </OptionRow>
  )
}
