import { FileText } from "lucide-react"
import { useState } from "react"
import { PrivacyPolicyModal } from "@/core/firstRun"
import { OptionCard, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DownloadDataCard } from "@/settings/dataExport"
import { DeleteAccountCard } from "@/settings/deletion"

export function PrivacySection() {
  const { t } = useTranslation()
  const [isReading, setReading] = useState(false)
  return (
    <div data-testid="privacy-section">
      <OptionCard title={t("settings.privacy.data_rights_title", "Your data rights")}>
        <p className="p-4 text-sm text-muted-foreground">
          {t("settings.privacy.data_rights_desc")}
        </p>
        <DownloadDataCard />
        <DeleteAccountCard />
        <OptionRow
          icon={<FileText />}
          title={t("settings.privacy_policy", "Privacy Policy")}
          description={t("settings.about_legal", "Legal information")}
          onClick={() => setReading(true)}
        />
      </OptionCard>
      {isReading && <PrivacyPolicyModal onClose={() => setReading(false)} />}
    </div>
  )
}
