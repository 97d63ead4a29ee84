import { History } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function HistoryPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.history")} icon={History} />
}
