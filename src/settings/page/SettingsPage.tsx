import { features } from "@/core/config"
import { OptionCard, PageHeader } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { GeneralSection } from "@/settings/general"
import { LocalAiSettingsSection } from "@/settings/localAi"
import { NotificationsSection } from "@/settings/notifications"
import { SignOutRow } from "./SignOutRow"

export function SettingsPage() {
  const { t } = useTranslation()
  return (
    <div className="mx-auto flex w-full max-w-2xl flex-col gap-6 p-4 md:p-8">
      <PageHeader
        title={t("settings.title", "Settings")}
        description={t("settings.subtitle", "Manage your account and preferences")}
      />
      <GeneralSection />
      <NotificationsSection />
      {features.localAi && <LocalAiSettingsSection />}
      <OptionCard title={t("settings.sections.profile", "Profile")}>
        <SignOutRow />
      </OptionCard>
    </div>
  )
}
