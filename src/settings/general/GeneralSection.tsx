import { usePreferencesStore } from "@/core/preferences"
import { ErrorState, OptionCard, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { EffectsRow } from "./EffectsRow"
import { HologramColorRow } from "./HologramColorRow"
import { LanguageRow } from "./LanguageRow"
import { RoomStyleRow } from "./RoomStyleRow"
import { ThemeRow } from "./ThemeRow"
import { TimezoneRow } from "./TimezoneRow"

export function GeneralSection() {
  const { t } = useTranslation()
  const status = usePreferencesStore((state) => state.preferencesLoadStatus)
  const retry = usePreferencesStore((state) => state.retryFetchPreferences)
  const title = t("settings.sections.general", "General")

  if (status === "error") {
    return (
      <OptionCard title={title}>
        <ErrorState
          title={t("settings.preference_load_error", "Could not load preferences.")}
          onRetry={() => void retry()}
        />
      </OptionCard>
    )
  }
  if (status !== "ready") {
    return (
      <OptionCard title={title}>
        <p role="status" className="flex items-center gap-3 p-6 text-sm text-muted-foreground">
          <Spinner />
          {t("settings.preference_loading", "Loading preferences…")}
        </p>
      </OptionCard>
    )
  }
  return (
    <>
      <OptionCard title={title}>
        <LanguageRow />
        <TimezoneRow />
      </OptionCard>
      <OptionCard title={t("settings.display_title", "Display")}>
        <ThemeRow />
        <EffectsRow />
      </OptionCard>
      <OptionCard title={t("settings.overview_section_title", "Overview")}>
        <RoomStyleRow />
        <HologramColorRow />
      </OptionCard>
    </>
  )
}
