import { OptionCard } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DownloadDataCard } from "@/settings/dataExport"
import { DeleteAccountCard } from "@/settings/deletion"

export function PrivacySection() {
  const { t } = useTranslation()
  return (
    <div data-testid="privacy-section">
      <OptionCard title={t("settings.privacy.data_rights_title", "Your data rights")}>
        <p className="p-4 text-sm text-muted-foreground">
          {t("settings.privacy.data_rights_desc")}
        </p>
        <DownloadDataCard />
        <DeleteAccountCard />
      </OptionCard>
    </div>
  )
}
