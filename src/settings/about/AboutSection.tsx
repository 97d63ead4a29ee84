import { Leaf, LifeBuoy } from "lucide-react"
import { BUILD_CONFIG } from "@/core/config"
import { OptionCard, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { HarnessPanels } from "@/settings/harness"

export function AboutSection() {
  const { t } = useTranslation()
  return (
    <>
      <OptionCard title={t("settings.sections.about", "Acerca de")}>
        <OptionRow
          icon={<Leaf />}
          title={t("settings.about_app_name", "Nombre de la app")}
          description="Caldrimo"
        />
        <OptionRow
          icon={<LifeBuoy />}
          title={t("settings.about_support", "Soporte")}
          onClick={() => {
            window.location.href = `mailto:${BUILD_CONFIG.SUPPORT_EMAIL}`
          }}
        />
      </OptionCard>
      <HarnessPanels />
    </>
  )
}
