import { Blocks } from "lucide-react"
import { EmptyState } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ExtensionsEmptyState({ query }: { query?: string }) {
  const { t } = useTranslation()
  return (
    <EmptyState
      data-testid="empty-extensions"
      icon={<Blocks aria-hidden="true" />}
      title={query ? t("extensions.no_results", { query }) : t("extensions.no_extensions")}
      description={query ? undefined : t("extensions.no_extensions_desc")}
    />
  )
}
