import { Workflow } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function LogicEnginePage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("logic.title")} icon={Workflow} />
}
