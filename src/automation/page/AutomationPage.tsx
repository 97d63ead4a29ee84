import { Workflow } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function AutomationPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.automation")} icon={Workflow} />
}
