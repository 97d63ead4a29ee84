import { Router } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ProvisioningPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.provisioning")} icon={Router} />
}
