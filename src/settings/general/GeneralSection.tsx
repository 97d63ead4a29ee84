import { usePreferencesStore } from "@/core/preferences"
import { ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { EffectsRow } from "./EffectsRow"
import { LanguageRow } from "./LanguageRow"
import { SettingsCard } from "./SettingsCard"
import { ThemeRow } from "./ThemeRow"
import { TimezoneRow } from "./TimezoneRow"

export function GeneralSection() {
  const { t } = useTranslation()
  const status = usePreferencesStore((state) => state.preferencesLoadStatus)
  const retry = usePreferencesStore((state) => state.retryFetchPreferences)
  const title = t("settings.sections.general", "General")

  if (status === "error") {
    return (
      <SettingsCard title={title}>
        <ErrorState
          title={t("settings.preference_load_error", "Could not load preferences.")}
          onRetry={() => void retry()}
        />
      </SettingsCard>
    )
  }
  if (status !== "ready") {
    return (
      <SettingsCard title={title}>
        <p role="status" className="flex items-center gap-3 p-6 text-sm text-muted-foreground">
          <Spinner />
          {t("settings.preference_loading", "Loading preferences…")}
        </p>
      </SettingsCard>
    )
  }
  return (
    <>
      <SettingsCard title={title}>
        <LanguageRow />
        <TimezoneRow />
      </SettingsCard>
      <SettingsCard title={t("settings.display_title", "Display")}>
        <ThemeRow />
        <EffectsRow />
      </SettingsCard>
    </>
  )
}
