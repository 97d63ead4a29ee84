import { ShoppingBag } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ShopsGearTab() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.shops")} icon={ShoppingBag} />
}
