import { Workflow } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function LogicEnginePromoBanner({ onCta }: { onCta: () => void }) {
  const { t } = useTranslation()
  return (
    <aside className="flex flex-wrap items-center gap-x-4 gap-y-1 rounded-2xl border border-warn/40 bg-[color-mix(in_oklab,var(--warn)_10%,var(--card))] p-4">
      <Workflow aria-hidden="true" className="size-6 shrink-0 text-warn" />
      <div className="min-w-0 flex-1 basis-48">
        <p className="text-sm font-semibold">{t("extensions.ctx_title")}</p>
        <p className="text-sm">{t("extensions.ctx_desc")}</p>
      </div>
      <Button variant="link" onClick={onCta} className="px-0 text-foreground">
        {t("extensions.ctx_cta")}
      </Button>
    </aside>
  )
}
