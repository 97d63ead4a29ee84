import { Megaphone } from "lucide-react"
import { useBrandingOwnerStore, useMarketingUiStore } from "@/core/operatorConfig"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function MarketingTopBanner() {
  const { t } = useTranslation()
  const slot = useBrandingOwnerStore(({ branding }) => branding.marketing?.slots?.top_banner)
  const openModal = useMarketingUiStore((store) => store.openModal)
  if (!slot?.enabled) return null
  return (
    <aside
      data-testid="marketing-banner"
      className="flex flex-wrap items-center gap-3 rounded-2xl border bg-card p-4"
    >
      <Megaphone aria-hidden className="size-5 shrink-0 text-leaf" />
      <div className="min-w-40 flex-1">
        <p className="font-semibold">{slot.title}</p>
        <p className="text-sm text-muted-foreground">{slot.body}</p>
      </div>
      <Button variant="outline" data-testid="marketing-banner-cta" onClick={openModal}>
        {slot.cta_text || t("marketing.learn_more", "Saber más")}
      </Button>
    </aside>
  )
}
