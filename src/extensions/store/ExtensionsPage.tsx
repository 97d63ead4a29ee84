import { Blocks } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ExtensionsPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.extensions")} icon={Blocks} />
}
