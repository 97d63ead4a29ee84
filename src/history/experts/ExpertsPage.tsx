import { FileSearch } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ExpertsPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.experts")} icon={FileSearch} />
}
