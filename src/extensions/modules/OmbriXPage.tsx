import { Blocks } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function OmbriXPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.ombrix")} icon={Blocks} />
}
