import { Card } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function AdminsOnly({ testId }: { testId: string }) {
  const { t } = useTranslation()
  return (
    <Card data-testid={testId} className="p-4 text-sm">
      {t("tags.admin_only")}
    </Card>
  )
}
