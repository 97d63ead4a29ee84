import { Languages } from "lucide-react"
import { useState } from "react"
import { useNewerApp } from "@/core/lazy"
import { isSupportedLanguage, SUPPORTED_LANGUAGES, useOwnPreferences } from "@/core/preferences"
import {
  Button,
  OptionRow,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "@/core/ui"
import { hasTexts, useTranslation } from "@/i18n"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { useLanguageChoice } from "./useLanguageChoice"

export function LanguageRow() {
  const { t, i18n } = useTranslation()
  const choice = useLanguageChoice()
  const stored = useOwnPreferences()?.language
  const isInvalid = Boolean(stored) && !isSupportedLanguage(stored)
  const isShown = i18n.language?.split("-")[0] === stored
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
      {stored && isShown && !hasTexts(stored) ? (
        <TextsNotLoaded language={stored} />
      ) : (
        <PreferenceSaveStatus save={choice} />
      )}
    </OptionRow>
  )
}

function TextsNotLoaded({ language }: { language: string }) {
  const { t, i18n } = useTranslation()
  const [request, setRequest] = useState<{ isPressed: boolean; failure?: unknown }>({
    isPressed: false,
  })
  const isLooking = useNewerApp(request, request.failure)

  async function retry() {
    let failure: unknown
    await i18n.changeLanguage(language, (error) => {
      failure = error
    })
    if (!hasTexts(language)) setRequest({ isPressed: true, failure })
  }

  return (
    <p role="alert" className="flex items-center gap-1 text-sm text-destructive">
      {t("settings.language_not_loaded", "The texts of this language couldn't be loaded.")}
      <Button variant="link" size="sm" disabled={isLooking} onClick={() => void retry()}>
        {t("settings.preference_retry", "Retry")}
      </Button>
    </p>
  )
}
